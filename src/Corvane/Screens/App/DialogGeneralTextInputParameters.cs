using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>A question that the player answers in writing, in the player's language.</summary>
public sealed class DialogGeneralTextInputParameters : GuiPageParameters
{
    public Action<string>? ConfirmationCallback { get; init; }

    public Action? DeclineCallback { get; init; }

    public string Title { get; init; } = "";

    public string InformationLabel { get; init; } = "";

    public string PositiveButtonLabel { get; init; } = "";

    public string NegativeButtonLabel { get; init; } = "";

    public bool CloseButtonEnabled { get; init; } = true;

    public bool CloseOnConfirm { get; init; } = true;

    /// <summary>Whoever writes nothing answers with <see cref="InformationLabel"/>.</summary>
    public bool UseDefaultTextOnConfirm { get; init; }

    /// <summary>0 for no limit.</summary>
    public int CharacterLimit { get; init; }

    /// <summary>Says which characters may be written; null for all.</summary>
    public Func<char, bool>? ValidationFunc { get; init; }
}
