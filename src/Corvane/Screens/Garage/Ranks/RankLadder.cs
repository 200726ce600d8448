using Corvane.Backend.Player;
using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>All ranks of a driver in a row. The next one is told about, and each other that the player presses.</summary>
public sealed class RankLadder : ViewBase<ViewCharacterRankParameters>
{
    private const float NotReached = 0.4f;
    private const float NextScale = 1.2f;

    /// <summary>A badge for each rank.</summary>
    private readonly CanvasGroup[] m_ranks = [];
    private readonly ViewCharacterRankDetails m_details = null!;

    /// <summary>Sits on the rank that waits to be taken.</summary>
    private readonly Transform m_readyMark = null!;

    protected override void Awake()
    {
        for (int i = 0; i < m_ranks.Length; i++)
        {
            int rank = i + 1;
            m_ranks[i].GetComponent<QXButton>()!.OnClick.AddListener(() => ShowDetails(rank));
        }
    }

    protected override void OnSetup(ViewCharacterRankParameters parameters)
    {
        int level = parameters.CharacterRank.Level;
        bool isReady = CharactersManager.GetCharacterState(parameters.CharacterID).IsRankable;
        for (int i = 0; i < m_ranks.Length; i++)
        {
            bool isNext = isReady && i == level;
            m_ranks[i].Alpha = i < level || isNext ? 1 : NotReached;
            m_ranks[i].Transform.LocalScale = new Vector3(isNext ? NextScale : 1);
        }
        m_readyMark.SceneObject.SetActive(isReady);
        if (isReady)
        {
            m_readyMark.SetParent(m_ranks[level].Transform, keepWorld: false);
        }
        ShowDetails(level + 1);
    }

    private void ShowDetails(int rank)
    {
        CharacterRankDefinition? definition = CharactersManager.GetCharacterState(((ViewCharacterRankParameters)ViewParameters!).CharacterID).GetCharacterRankDefinition(rank);
        m_details.SetActive(definition is not null);
        if (definition is not null)
        {
            m_details.Refresh(new ViewCharacterRankDetailsParameters(definition));
        }
    }
}
