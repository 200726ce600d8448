using Corvane.Backend.Player;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>How far a driver is on its way through the ranks, and what the next one brings.</summary>
public sealed class ViewCharacterRank : ViewBase<ViewCharacterDefinitionParameters>
{
    private const float NotReached = 0.4f;
    private const float NextScale = 1.2f;

    private static readonly Colour s_progress = Colour.Parse("#16C2CF");
    private static readonly Colour s_ready = Colour.Parse("#2BBB68");

    /// <summary>A badge for each rank.</summary>
    private readonly CanvasGroup[] m_ranks = [];
    private readonly ViewRewardGroup? m_rewards;

    public Bindable<string> CurrentLevel { get; } = new("");

    /// <summary>Experience held and needed, or what it allows.</summary>
    public Bindable<string> CurrentXP { get; } = new("");

    public Bindable<float> NormalisedProgress { get; } = new();

    public Bindable<Colour> ProgressColour { get; } = new();

    public Bindable<bool> CanRankUp { get; } = new();

    public Bindable<string> RankUpLabel { get; } = new("");

    /// <summary>The badges tell what their ranks bring.</summary>
    protected override void Awake()
    {
        for (int i = 0; i < m_ranks.Length; i++)
        {
            int rank = i + 1;
            m_ranks[i].GetComponent<QXButton>().OrNull()?.OnClick.AddListener(() => ShowRewards(rank));
        }
    }

    protected override void OnSetup(ViewCharacterDefinitionParameters parameters)
    {
        CharacterState state = CharactersManager.GetCharacterState(parameters.Character);
        CharacterRankDefinition? next = state.GetCharacterRankDefinition(state.Rank.Level + 1);
        CanRankUp.Value = state.IsRankable;
        CurrentLevel.Value = StringTable.GetString(state.Rank.Level > 0 ? "LABEL_RANK" : "LABEL_NO_RANK", state.Rank.Level);
        RankUpLabel.Value = StringTable.GetString("BUTTON_TAKE_RANK", state.Rank.Level + 1);
        CurrentXP.Value = next is null ? StringTable.GetString(Strings.LABEL_MAX)
            : state.IsRankable ? StringTable.GetString("LABEL_RANK_READY", next.Rank) : $"{state.Rank.XP} / {next.RankXPRequired}";
        NormalisedProgress.Value = next is null || next.RankXPRequired <= 0 ? 1 : Maths.Clamp01(state.Rank.XP / (float)next.RankXPRequired);
        ProgressColour.Value = next is null || state.IsRankable ? s_ready : s_progress;
        for (int i = 0; i < m_ranks.Length; i++)
        {
            bool isNext = state.IsRankable && i == state.Rank.Level;
            m_ranks[i].Alpha = i < state.Rank.Level || isNext ? 1 : NotReached;
            m_ranks[i].Transform.LocalScale = new Vector3(isNext ? NextScale : 1);
        }
        ShowRewards(state.Rank.Level + 1);
    }

    private void ShowRewards(int rank)
    {
        CharacterRankDefinition? definition = CharactersManager.GetCharacterState(((ViewCharacterDefinitionParameters)ViewParameters!).Character).GetCharacterRankDefinition(rank);
        m_rewards.OrNull()?.SceneObject.SetActive(definition is not null);
        if (definition is not null)
        {
            m_rewards.OrNull()?.Refresh(new ViewRewardGroupParameters(definition.RankBundle, StringTable.GetString("LABEL_RANK", rank)));
        }
    }
}
