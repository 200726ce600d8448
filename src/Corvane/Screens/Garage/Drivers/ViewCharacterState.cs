using Corvane.Backend.Player;
using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A driver as the player has made it: its rank, its kart, and what both of them are good at.</summary>
public sealed class ViewCharacterState : ViewCharacterDefinition, IRosterCard<Characters>
{
    private readonly SceneObject? m_selectedMark;

    /// <summary>Speed, power and technique.</summary>
    private readonly TuneUpCardView[] m_tuneUpCardViews = [];

    public Bindable<int> CharacterRank { get; } = new();

    public Bindable<bool> HasRank { get; } = new();

    /// <summary>The next rank only has to be taken.</summary>
    public Bindable<bool> CanRankUp { get; } = new();

    public Characters Item => Character;

    public QXButton Button => GetComponent<QXButton>()!;

    /// <summary>Marks the card as one of those that were chosen.</summary>
    public void SetSelected(bool selected) => m_selectedMark.OrNull()?.SetActive(selected);

    protected override void OnSetup(ViewCharacterDefinitionParameters parameters)
    {
        base.OnSetup(parameters);
        CharacterState state = CharactersManager.GetCharacterState(parameters.Character);
        (CharacterRank.Value, HasRank.Value, CanRankUp.Value) = (state.Rank.Level, state.Rank.Level > 0, state.IsRankable);
        CharacterDefinition definition = CharacterDefinition.Get(parameters.Character)!;
        TuneUpCardView.ShowAll(
            m_tuneUpCardViews,
            [new StatModifierCharacter(definition), new CarPartsStatModifier(CarPartsManager.CompleteCarParts(parameters.Character, state.CarParts))],
            new SynergyStatModifier(definition, Synergy));
    }
}
