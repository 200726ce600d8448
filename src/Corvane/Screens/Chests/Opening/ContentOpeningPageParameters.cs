using Corvane.Meta.Economy;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>What the opening page is to show. The page comes first, the content with the server's answer.</summary>
public sealed class ContentOpeningPageParameters : GuiPageParameters
{
    /// <summary>Null until the server has answered.</summary>
    public ContentReceived? Content { get; private set; }

    /// <summary>The server has answered, and there is nothing to show.</summary>
    public bool Failed { get; private set; }

    /// <summary>Nobody waits for the answer any more.</summary>
    public bool IsGivenUp { get; set; }

    /// <summary>The player has seen all of it, and only the summary is left.</summary>
    public bool IsRevealed { get; set; }

    /// <summary>Where the page leads; without one, back.</summary>
    public MenuPageIdentifier PageToMoveTo { get; init; }

    /// <summary>Comes when the page is hidden.</summary>
    public Action? CompletionCallback { get; init; }

    /// <summary>Hands over what the server sent, or null when it gave nothing.</summary>
    public void TakeAnswer(ContentReceived? content) => (Content, Failed) = (content, content is null);
}
