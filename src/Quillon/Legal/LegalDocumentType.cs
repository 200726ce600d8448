namespace Quillon;

public enum LegalDocumentType { TermsOfUse, PrivacyPolicy }
