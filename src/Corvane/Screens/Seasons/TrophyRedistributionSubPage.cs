using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Localisation;
using Corvane.Meta.Progress;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Screens.Seasons;

/// <summary>Lets trophies above the highest league turn into prestige, which stays. The music is low meanwhile.</summary>
public sealed class TrophyRedistributionSubPage : SubPageContent
{
    private const int Ticks = 24;

    private readonly float m_timeToAccumulateTrophiesSeconds = 2.5f;

    private readonly TrophyStream m_flight = null!;
    private readonly PlayerPace m_pace = new();
    private TrophyRedistributionPageParameters? m_pageParams;
    private int m_counted;
    private bool m_isDone;

    public Bindable<string> Explanation { get; } = new("");

    public Bindable<string> Trophies { get; } = new("");

    public Bindable<string> TrophiesBefore { get; } = new("");

    public Bindable<string> Prestige { get; } = new("");

    public Bindable<string> PrestigeBefore { get; } = new("");

    /// <summary>How many trophies become prestige.</summary>
    public Bindable<string> Converted { get; } = new("");

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_pageParams = parameters as TrophyRedistributionPageParameters;
        Explanation.Value = StringTable.GetString("LABEL_PRESTIGE_INFO", Number(SeasonManager.FirstTierWithTrophyReset?.SeasonTrophyReset ?? 0));
        AtHide(SeasonMoments.DuckMusic());
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.SeasonPrestigeIntro);
        StartRoutine(Accumulate());
    }

    /// <summary>Ends the counting, or goes on when there is none.</summary>
    public void Action_OnDismiss()
    {
        if (m_isDone)
        {
            m_pageParams?.OnDismiss();
        }
        else
        {
            m_pace.Press();
        }
    }

    public override void OnBack() => Action_OnDismiss();

    private static string Number(int number) => number.ToString("n0", CultureInfo.CurrentCulture);

    /// <summary>The player has the new amounts already; the page works out those before.</summary>
    private System.Collections.IEnumerator Accumulate()
    {
        LocalPlayerState player = PlayerStateManager.Instance!.LocalPlayerState;
        int converted = m_pageParams?.NumberOfTrophiesConverted ?? 0;
        int trophies = player.GetResourceAmount(Resource.Trophies) + converted, prestige = player.GetResourceAmount(Resource.Prestige) - converted;
        (TrophiesBefore.Value, PrestigeBefore.Value) = (StringTable.GetString("LABEL_BEFORE", Number(trophies)), StringTable.GetString("LABEL_BEFORE", Number(prestige)));
        Converted.Value = converted.ToString("+0;-0;0", CultureInfo.CurrentCulture);
        (m_isDone, m_counted) = (false, -1);
        m_flight.Begin(converted);
        var ticks = new CountingTicks(Ticks);
        yield return m_pace.Move(m_timeToAccumulateTrophiesSeconds, share =>
        {
            Show((int)MathF.Ceiling(converted * share));
            ticks.Reach(share);
            m_flight.Show(share);
        });
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.SeasonPrestigeOutro);
        m_isDone = true;

        void Show(int counted)
        {
            if (counted != m_counted)
            {
                m_counted = counted;
                (Trophies.Value, Prestige.Value) = (Number(trophies - counted), Number(prestige + counted));
            }
        }
    }
}
