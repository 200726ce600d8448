using Corvane.Backend.Player;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>Lists all ranks that a driver has still before it.</summary>
public sealed class RankDetailsDialog : GuiPageContent<RankDetailsDialogParameters>
{
    private readonly ViewCharacterRank? m_currentRank;
    private readonly Transform m_ranksContent = null!;
    private readonly ViewCharacterRankDetails m_rankDetailsTemplate = null!;
    private readonly List<ViewCharacterRankDetails> m_rankDetails = [];

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        m_rankDetails.ForEach(row => Destroy(row.SceneObject));
        m_rankDetails.Clear();
        base.OnHide(parameters, reason);
    }

    protected override void OnShow(RankDetailsDialogParameters parameters)
    {
        m_currentRank.OrNull()?.Refresh(new ViewCharacterRankParameters(parameters.CharacterID, parameters.CharacterRank));
        CharacterState state = CharactersManager.GetCharacterState(parameters.CharacterID);
        for (int level = parameters.CharacterRank.Level + 1; state.GetCharacterRankDefinition(level) is { } rank; level++)
        {
            ViewCharacterRankDetails row = Instantiate(m_rankDetailsTemplate, m_ranksContent);
            row.SetActive(true);
            row.Setup(new ViewCharacterRankDetailsParameters(rank));
            m_rankDetails.Add(row);
        }
    }
}
