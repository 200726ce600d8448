using Tarvo.Enums;

namespace Corvane.Data.Progress;

/// <summary>Pictures, texts and colours for places that a view keeps free. A place without a value is null.</summary>
public sealed class UIMetaData
{
    private const int NumImages = 6;
    private const int NumStrings = 6;
    private const int NumColors = 4;

    /// <summary>Names of sprites.</summary>
    public string?[] Sprites { get; } = new string?[NumImages];

    public Strings?[] Strings { get; } = new Strings?[NumStrings];

    public Colour?[] Colors { get; } = new Colour?[NumColors];

    /// <summary>Reads a JSON object; without one, nothing has a value.</summary>
    public static UIMetaData Read(string? json)
    {
        var data = new UIMetaData();
        if (string.IsNullOrEmpty(json) || JSONSerializer.Decode(json) is not JSONHashtable values)
        {
            return data;
        }
        for (int i = 0; i < NumImages; i++)
        {
            data.Sprites[i] = values.GetString($"sprite{i}") is { Length: > 0 } sprite ? sprite : null;
        }
        for (int i = 0; i < NumStrings; i++)
        {
            data.Strings[i] = values.GetString($"stringID{i}") is { Length: > 0 } text ? Localisation.StringTable.GetStringID(text) : null;
        }
        for (int i = 0; i < NumColors; i++)
        {
            data.Colors[i] = new Colour(values.GetFloat($"imageColor{i}_r"), values.GetFloat($"imageColor{i}_g"), values.GetFloat($"imageColor{i}_b"), values.GetFloat($"imageColor{i}_a"));
        }
        values.Release();
        return data;
    }
}
