using Corvane.Localisation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>A card that stands over a racer: its team, whether a human or a computer drives, and the name of whoever leads a team.</summary>
public sealed class ViewTeamPlayerIndicator : ViewBase
{
    private readonly int m_maxNameLength = 10;
    private readonly string m_abbreviationPostfix = "...";
    private readonly ApplyTeamColours m_applyTeamColours = null!;
    private readonly Sprite? m_humanSprite;
    private readonly Sprite? m_aiSprite;
    private readonly int m_orderOfNames;

    public Bindable<Sprite?> TeamShape { get; } = new();

    public Bindable<Sprite?> TypeImage { get; } = new();

    public Bindable<bool> IsNamed { get; } = new();

    public Bindable<string> PlayerName { get; } = new("");

    protected override void OnSetup(ViewParameters? viewParams)
    {
        if (viewParams is not ViewTeamPlayerIndicatorParameters { Character.SessionPlayer: { } player })
        {
            return;
        }
        TeamShape.Value = TeamColours.ShapeOf(player.TeamID);
        IsNamed.Value = player.IsDominant;
        TypeImage.Value = IsNamed ? m_humanSprite : m_aiSprite;
        if (IsNamed)
        {
            GetComponent<Canvas>()!.Order = m_orderOfNames;
        }
        PlayerName.Value = player.IsFriendlyDominant ? StringTable.GetString(Strings.LABEL_GENERIC_NAME_YOU)
            : player.Name.Length > m_maxNameLength ? player.Name[..m_maxNameLength] + m_abbreviationPostfix : player.Name;
        m_applyTeamColours.SetTeam(player.TeamID);
    }
}
