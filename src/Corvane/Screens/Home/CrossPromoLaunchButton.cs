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

    public Bindable<bool> IsAvailable { get; } = new();

    public Bindable<Sprite?> Icon { get; } = new();

    public void Action_LaunchCrossPromo()
    {
        int chosen = m_current;
        Show(chosen + 1);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.cross_promo, new CrossPromoPageParameters(chosen));
    }

    protected override void OnEnable() => StartRoutine(Look());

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
            IsAvailable.Value = Icon.Value != null && FTUEManager.Instance?.IsAnyPhaseInProgress() != true;
            yield return wait;
        }
    }

    private void Show(int game)
    {
        m_current = m_shown is { } known ? game % known.Ads.Count : 0;
        Icon.Value = m_shown is null ? null : ProcessManager.GetSystemSafe<CrossPromo>()?.Load(m_shown.Ads[m_current].IconTexture);
    }
}
