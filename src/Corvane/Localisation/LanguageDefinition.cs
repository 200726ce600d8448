using Tarvo.Enums;

namespace Corvane.Localisation;

/// <summary>A language on offer.</summary>
public sealed class LanguageDefinition(ClientDataApi.SupportedLanguage record)
{
    public Languages Language => record.Language;

    /// <summary>The language's own name.</summary>
    public string LocalisedName => StringTable.GetString(record.LocalisedName);

    /// <summary>What the device's language code begins with.</summary>
    public string Code => record.Code ?? "";

    /// <summary>The culture in which numbers and dates are shown.</summary>
    public string CultureCode => record.CultureCode ?? "";
}
