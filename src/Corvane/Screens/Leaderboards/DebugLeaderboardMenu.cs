using Corvane.Backend;
using Corvane.Meta.Leaderboards;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Leaderboards;

/// <summary>For developers: makes boards up on this device, and leads them through their states.</summary>
public sealed class DebugLeaderboardMenu : GuiPageContent
{
    private static readonly int[] s_places = [17, 1, 3, 250, 0], s_players = [400, 60, 3, 0];

    public Bindable<string> Source { get; } = new("");

    public Bindable<string> Place { get; } = new("");

    public Bindable<string> Players { get; } = new("");

    public Bindable<string> Answers { get; } = new("");

    private static LeaderboardProvider Boards => ProcessManager.GetSystem<LeaderboardProvider>()!;

    private static DebugGameCenterLeaderboard? MadeUp => Boards.Platform as DebugGameCenterLeaderboard;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        Refresh();
    }

    public void Action_SwitchSource()
    {
        Boards.Platform = MadeUp is null ? new DebugGameCenterLeaderboard() : new HomeLeaderboard();
        Refresh();
    }

    public void Action_ChangePlace() => Change(boards => boards.LocalPlace = After(s_places, boards.LocalPlace));

    public void Action_ChangePlayers() => Change(boards => boards.Players = After(s_players, boards.Players));

    public void Action_ChangeAnswers() => Change(boards => boards.Answering = After(Enum.GetValues<DebugGameCenterLeaderboard.Answers>(), boards.Answering));

    public void Action_EndSoon() => Change(static boards => boards.EndIn(20));

    private static T After<T>(T[] all, T present) => all[(Array.IndexOf(all, present) + 1) % all.Length];

    private void Change(Action<DebugGameCenterLeaderboard> change)
    {
        if (MadeUp is { } boards)
        {
            change(boards);
            Boards.Clear();
            Refresh();
        }
    }

    private void Refresh()
    {
        Source.Value = MadeUp is null ? "Boards of the server" : "Boards made up here";
        (Place.Value, Players.Value, Answers.Value) = ($"Own place: {MadeUp?.LocalPlace}", $"Players: {MadeUp?.Players}", $"Answers: {MadeUp?.Answering}");
    }
}
