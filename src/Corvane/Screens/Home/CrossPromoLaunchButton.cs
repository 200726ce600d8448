using System.Collections;
using Corvane.Meta.Adverts;
using Corvane.Meta.Tutorial;
using Corvane.Screens.Adverts;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Shows one of the studio's other games and leads to it; after each visit it shows the next one. Without other games there is nothing to see.</summary>
public sealed class CrossPromoLaunchButton : Component
{
    private CrossPromoMetaData? m_shown;
    private int m_current;
    private int m_impressions;

    public Bindable<bool> IsAvailable { get; } = new();

    public Bindable<Sprite?> Icon { get; } = new();

    public void Action_LaunchCrossPromo()
    {
        int chosen = m_current;
        ProcessManager.GetSystemSafe<CrossPromo>()?.RequestFullScreenView(chosen);
        Show(chosen + 1);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.cross_promo, new CrossPromoPageParameters(chosen));
    }

    protected override void OnEnable()
    {
        IsAvailable.Value = false;                                          // each visit at home counts anew
        StartRoutine(Look());
    }

    /// <summary>The games may become known at any time.</summary>
    private IEnumerator Look()
    {
        for (var wait = new WaitForRealSeconds(1); ;)
        {
            CrossPromoMetaData? known = ProcessManager.GetSystemSafe<CrossPromo>()?.MetaData;
            if (known != m_shown)
            {
                m_shown = known;
                Show(known?.GetFirstAdIndex() ?? 0);
            }
            bool isAvailable = Icon.Value != null && FTUEManager.Instance?.IsAnyPhaseInProgress() != true;
            if (isAvailable && !IsAvailable)
            {
                ProcessManager.GetSystemSafe<CrossPromo>()?.RaiseImpressionEvent(m_shown!.Ads[m_current], ++m_impressions);
            }
            IsAvailable.Value = isAvailable;
            yield return wait;
        }
    }

    private void Show(int game)
    {
        m_current = m_shown is { } known ? game % known.Ads.Count : 0;
        CrossPromo? service = ProcessManager.GetSystemSafe<CrossPromo>();
        Sprite? before = Icon.Value;
        Icon.Value = m_shown is null ? null : service?.RequestTexture(m_shown.Ads[m_current].IconTexture);
        service?.ReleaseTexture(before);
    }
}
