/*
 * Runs one routine that offers the main menu's interstitials, and starts it afresh on enabling,
 * when the list of events changes and when the home page is shown. The routine waits while a
 * dialog, a page transition or a tutorial phase has precedence, shows one thing that is due, and
 * repeats this until nothing was shown.
 */
using System.Collections;
using Corvane.Meta.LiveEvents;
using Corvane.Meta.Tutorial;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Adverts;

/// <summary>Lets what is due come over the home page, one after the other, as soon as nothing else is on the screen.</summary>
public sealed class PopupInterstitialTrigger : Component
{
    private Routine? m_triggerPopups;

    private static bool TakesSomethingPrecedence =>
        !DialogSystem.Instance.Empty || MenuSystem.Instance.IsTransitioning || FTUEManager.Instance.OrNull()?.IsAnyPhaseInProgress() == true;

    protected override void OnEnable()
    {
        EventManager.OnGameEventsListUpdated += ReEvaluate;
        QXEventDispatch.RegisterInterest("ShowHomePage", this);
        ReEvaluate();
    }

    protected override void OnDisable()
    {
        EventManager.OnGameEventsListUpdated -= ReEvaluate;
        QXEventDispatch.UnregisterAllInterests(this);
        StopRoutine(m_triggerPopups);
    }

    private void Event_ShowHomePage() => ReEvaluate();

    private void ReEvaluate()
    {
        // The earlier run is stopped first, so that two routines never offer something side by
        // side.
        StopRoutine(m_triggerPopups);
        m_triggerPopups = StartRoutine(TriggerPopups());
    }

    private static IEnumerator TriggerPopups()
    {
        bool wasShown;
        do
        {
            while (TakesSomethingPrecedence)
            {
                yield return null;
            }
            wasShown = InterstitialManager.TryShowInterstitial(InterstitialSlot.OverMainMenu, null);
            yield return null;
        }
        while (wasShown);
    }
}
