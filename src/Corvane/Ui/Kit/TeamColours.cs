using Corvane.Data.Drivers;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>The colours by which teams are known everywhere.</summary>
public static class TeamColours
{
    /// <summary>The team that the player races for. It is blue wherever the server has put it, as it was while rivals were looked for.</summary>
    public static Team OwnTeam { get; set; } = Team.TeamA;

    /// <summary>The colour that the definitions give a team.</summary>
    public static Colour Of(Team team) => TeamDefinition.Get(AsSeen(team))?.UiColor ?? Colour.White;

    /// <summary>The shape that says the same as the colour.</summary>
    public static Sprite? ShapeOf(Team team) => Engine.Resources.Load<Sprite>(AsSeen(team) switch
    {
        Team.TeamA => "team_a",
        Team.TeamB => "team_b",
        Team.TeamC => "team_c",
        _ => "team_d",
    });

    /// <summary>The team whose colour and shape a team has here: the own one and the first one have changed places.</summary>
    private static Team AsSeen(Team team) => team == OwnTeam ? Team.TeamA : team == Team.TeamA ? OwnTeam : team;
}
