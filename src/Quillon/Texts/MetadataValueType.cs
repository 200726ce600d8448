namespace Quillon.Texts;

public enum MetadataValueType { Value, Resource }
