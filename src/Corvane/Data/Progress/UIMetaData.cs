using Tarvo.Enums;

namespace Corvane.Data.Progress;

/// <summary>Pictures, texts and colours for places that a view keeps free. A place without a value is null.</summary>
public sealed class UIMetaData
{
    private const int NumImages = 6;
    private const int NumStrings = 6;
    private const int NumColors = 4;
    private const int NumTextMaterialSwitchers = 2;
    private const int NumMaterials = 4;

    /// <summary>Of the letters of a text, two ways are named at most.</summary>
    private const int NamedMaterials = 2;

    /// <summary>Names of sprites.</summary>
    public string?[] Sprites { get; } = new string?[NumImages];

    public Strings?[] Strings { get; } = new Strings?[NumStrings];

    public Colour?[] Colors { get; } = new Colour?[NumColors];

    /// <summary>Names of ways to draw the letters of two texts.</summary>
    public string?[][] Materials { get; } = [new string?[NumMaterials], new string?[NumMaterials]];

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
        for (int i = 0; i < NumTextMaterialSwitchers; i++)
        {
            for (int j = 0; j < NamedMaterials; j++)
            {
                data.Materials[i][j] = values.GetString($"textMaterial{i}_{j}") is { Length: > 0 } material ? material : null;
            }
        }
        values.Release();
        return data;
    }
}
