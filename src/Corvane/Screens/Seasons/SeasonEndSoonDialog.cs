using Corvane.Localisation;
using Corvane.Meta;
using Corvane.Meta.Progress;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>Asks whether the player wants to race although the season ends before the race may be over.</summary>
public sealed class SeasonEndSoonDialog : GuiPageContent<SeasonEndSoonDialogParameters>
{
    private readonly ViewSeason m_viewSeason = null!;
    private Action m_race = null!;
    private int m_shownMinutes;

    public Bindable<string> Warning { get; } = new("");

    public void Action_Run()
    {
        ParentPage.Close();
        m_race();
    }

    protected override void OnShow(SeasonEndSoonDialogParameters parameters)
    {
        m_race = parameters.ConfirmStartGameAction;
        m_viewSeason.Refresh(new ViewSeasonParameters(SeasonManager.CurrentSeason));
        m_shownMinutes = 0;
        Tick();
        TimerManager.OnIntervalOneSecondEvent += Tick;
        AtHide(() => TimerManager.OnIntervalOneSecondEvent -= Tick);
    }

    /// <summary>After the season's end there is nothing left to ask.</summary>
    private void Tick()
    {
        Season season = m_viewSeason.Season!;
        int minutes = (int)Math.Ceiling(season.TimeRemainingToEnd.TotalMinutes);
        if (minutes == 0 && season.SeasonNumber > 0)
        {
            ParentPage.Close();
        }
        else if (minutes != m_shownMinutes)
        {
            m_shownMinutes = minutes;
            Warning.Value = StringTable.GetString("LABEL_SEASON_END_WARNING", season.SeasonNumber, TimeFormatting.GetString(Strings.LABEL_TIME_MINUTES, useLongStrings: true, minutes));
        }
    }
}
