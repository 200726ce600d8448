using Corvane.Meta.Economy;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>The page on which everything is unpacked that the player gets: boxes, purchases, gifts and rewards.</summary>
public sealed class BundleOpeningPage : GuiPageContent<ContentOpeningPageParameters>
{
    /// <summary>Seconds after which the counters tell the truth however slowly the player opens boxes.</summary>
    public const float LongestOpening = 120;

    /// <summary>Asks for something and opens the page that shows it. When nothing comes, the page says so and leaves.</summary>
    /// <param name="request">Sends the request with the callback for its answer.</param>
    /// <param name="pageToMoveTo">Where the page leads; without one, back.</param>
    /// <param name="onClosed">Comes when the player has seen everything, or nothing came.</param>
    /// <param name="replaceCurrent">Whether no way leads back to the page before.</param>
    public static void Show(Action<Action<ContentReceived?>> request, MenuPageIdentifier pageToMoveTo = MenuPageIdentifier.None, Action? onClosed = null, bool replaceCurrent = false)
    {
        // the counters wait until the coins are seen to come
        ResourceManager.FreezeAllResources(LongestOpening);
        UnseenContent.Instance!.Expect();
        var parameters = new ContentOpeningPageParameters { PageToMoveTo = pageToMoveTo, CompletionCallback = onClosed };
        request(content =>
        {
            parameters.TakeAnswer(content);
            UnseenContent.Instance.OrNull()?.Take(content, isLate: parameters.IsGivenUp);
            if (content is null)
            {
                FeedbackMessageDispatcher.GenerateFailureFeedbackMessage();
            }
            else if (!parameters.IsGivenUp)
            {
                HoldBack(content);
            }
        });
        if (parameters.Failed)
        {
            ResourceManager.UnfreezeAllResources();
            onClosed?.Invoke();
        }
        else
        {
            MenuSystem.Instance.MoveToPage(MenuPageIdentifier.bundle_opening, parameters, replaceCurrent);
        }
    }

    /// <summary>The way back leads through what has come, too.</summary>
    public override void OnBack() => GetComponent<OpenContainerSubPage>()!.OnBack();

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        (parameters as ContentOpeningPageParameters)?.CompletionCallback?.Invoke();
    }

    /// <summary>What was paid is gone from the counters, and what came is not there yet.</summary>
    private static void HoldBack(ContentReceived content)
    {
        foreach ((GachaCardType kind, Tarvo.Enums.Resources money) in new[] { (GachaCardType.SoftCurrencyA, Tarvo.Enums.Resources.SoftCurrencyA), (GachaCardType.HardCurrencyA, Tarvo.Enums.Resources.HardCurrencyA) })
        {
            ResourceManager.HoldBack(money, content.GatchaCardDeltas.Where(card => card.GatchaCardType == kind).Sum(card => card.AmountDelta), LongestOpening);
        }
    }

    /// <summary>What comes is more important than what was asked.</summary>
    protected override void OnShow(ContentOpeningPageParameters parameters) => DialogSystem.Instance.CloseAllPages(UISystemClosureReason.StandardClose);
}
