/*
 * Wraps one difficulty's record; the colour is converted once at construction, while the name and
 * the image are looked up at each read.
 */
using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Data.Racing;

/// <summary>How a difficulty is shown.</summary>
public sealed class DifficultyDefinition(ClientDataApi.DifficultyDefinition record) : DataDefinition<Difficulty, DifficultyDefinition>
{
    public Difficulty Difficulty => record.Difficulty;

    /// <summary>
    /// A record without a label asks for string 0.
    /// </summary>
    public string DifficultyName => StringTable.GetString(record.Label?.Name ?? 0);

    public Colour DifficultyColour { get; } = record.Colour.ToColour();

    public Sprite? PanelImage => record.Image?.Difficulty.Asset<Sprite>();
}
