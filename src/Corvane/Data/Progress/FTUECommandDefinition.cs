using Tarvo.Enums;

namespace Corvane.Data.Progress;

/// <summary>One step of a lesson.</summary>
public sealed class FTUECommandDefinition(ClientDataApi.FTUECommand record)
{
    public FTUECommandType Type => record.Command;

    /// <summary>What the step acts on.</summary>
    public string SceneElementName => record.SceneElementName ?? "";

    public string Argument => record.Argument ?? "";

    /// <summary>What the player reads, who says it, and where it stands.</summary>
    public Strings LocalisedString => record.LocalisedString;

    public FTUECharacter Character => record.Character != 0 ? record.Character : FTUECharacter.Zephro;

    public FTUETextPosition TextPosition => record.TextPosition != 0 ? record.TextPosition : FTUETextPosition.Top;

    /// <summary>How long the next step waits.</summary>
    public float DurationSeconds => record.DurationSeconds;

    /// <summary>The player may leave the tutorial during the step.</summary>
    public bool EnableSkip => record.EnableSkip;
}
