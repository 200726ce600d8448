namespace Corvane.Ui.Framework;

/// <summary>Knows what a key or button does at the moment, where that is not always the same.</summary>
public interface ISelectedButtonInputTextProvider
{
    string? Text { get; }
}
