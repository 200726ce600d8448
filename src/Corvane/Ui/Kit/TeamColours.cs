using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>The colours by which teams are known everywhere.</summary>
public static class TeamColours
{
    private static readonly Colour s_teamA = Colour.Parse("#2F86FF");
    private static readonly Colour s_teamB = Colour.Parse("#F0334F");
    private static readonly Colour s_teamC = Colour.Parse("#FFC21A");
    private static readonly Colour s_teamD = Colour.Parse("#27B865");

    /// <summary>The team that the player races for. It is blue wherever the server has put it, as it was while rivals were looked for.</summary>
    public static Team OwnTeam { get; set; } = Team.TeamA;

    public static Colour Of(Team team) => AsSeen(team) switch
    {
        Team.TeamA => s_teamA,
        Team.TeamB => s_teamB,
        Team.TeamC => s_teamC,
        _ => s_teamD,
    };

    /// <summary>The shape that says the same as the colour.</summary>
    public static Sprite? ShapeOf(Team team) => Engine.Resources.Load<Sprite>(AsSeen(team) switch
    {
        Team.TeamA => "team_a",
        Team.TeamB => "team_b",
        Team.TeamC => "team_c",
        _ => "team_d",
    });

    /// <summary>The team whose colour and shape a team has here: the own one and the first one have changed places.</summary>
    public static Team AsSeen(Team team) => team == OwnTeam ? Team.TeamA : team == Team.TeamA ? OwnTeam : team;
}
