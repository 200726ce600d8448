using Corvane.Input.Steering;
using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Asks whether to leave a race that does not wait: it goes on behind the question, and answers it when the player is through.</summary>
public sealed class EndRunDialog : RaceDialog
{
    /// <summary>Milliseconds after the start in which whoever races against computer drivers alone leaves for free, by the rules of the server.</summary>
    private const int FreeToLeave = 10_000;

    /// <summary>What leaving costs.</summary>
    public Bindable<string> Explanation { get; } = new("");

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        Explain();
        ControlSystemManager.Instance.OrNull()?.AllowSteering(false);
        AtHide(static () => ControlSystemManager.Instance.OrNull()?.AllowSteering(true));
    }

    public override void Action_OnGameResume() => ParentPage.Close();

    protected override void Update()
    {
        base.Update();
        Explain();
    }

    private void Explain() => Explanation.Value = StringTable.GetString(SessionManager.CurrentSession switch
    {
        { RaceMode: RaceMode.TimeTrial1P } => "BODY_END_TRIAL",
        { IsLeagueRace: true } race when race.FixedServerTimeMilliseconds - race.StartTimeMilliseconds < FreeToLeave && race.Players.All(player => !player.IsHuman || player == race.LocalPlayer) => "BODY_END_RUN_EARLY",
        _ => "BODY_END_RUN",
    });
}
