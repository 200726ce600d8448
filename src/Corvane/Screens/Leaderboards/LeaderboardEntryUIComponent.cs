using Corvane.Screens.Profile;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Leaderboards;

/// <summary>A player's place on a board. It leads to the player's profile.</summary>
public sealed class LeaderboardEntryUIComponent : ViewBase<LeaderboardEntryUIData>
{
    private static readonly Colour s_ink = Colour.Parse("#0C2C36");

    /// <summary>What the first places stand on.</summary>
    private readonly Sprite[] m_medals = [];
    private LeaderboardEntryUIData? m_shown;

    public Bindable<string> Rank { get; } = new("");

    public Bindable<string> PlayerName { get; } = new("");

    public Bindable<string> Score { get; } = new("");

    public Bindable<Sprite?> Face { get; } = new();

    public Bindable<bool> IsLocalPlayer { get; } = new();

    /// <summary>One of the first places.</summary>
    public Bindable<bool> HasMedal { get; } = new();

    public Bindable<Sprite?> Medal { get; } = new();

    public Bindable<Colour> RankColour { get; } = new(Colour.White);

    public Bindable<Colour> TextColour { get; } = new(Colour.White);

    public void Action_ShowProfile()
    {
        if (m_shown is { Entry.PlayerId: { Length: > 0 } player })
        {
            PlayerUtilities.ViewProfile(player);
        }
    }

    protected override void OnSetup(LeaderboardEntryUIData parameters)
    {
        m_shown = parameters;
        (Rank.Value, PlayerName.Value, Score.Value) = (parameters.FormattedRank, parameters.PlayerDisplayName, parameters.FormattedScore);
        Face.Value = parameters.Entry.Driver == 0 ? null : DriverPortraits.GetFace(parameters.Entry.Driver);
        IsLocalPlayer.Value = parameters.IsLocalPlayer;
        HasMedal.Value = parameters.Entry.Rank > 0 && parameters.Entry.Rank <= m_medals.Length;
        Medal.Value = HasMedal ? m_medals[parameters.Entry.Rank - 1] : null;
        TextColour.Value = parameters.IsLocalPlayer ? s_ink : Colour.White;
        RankColour.Value = HasMedal ? s_ink : TextColour;
    }
}
