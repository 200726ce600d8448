using Corvane.Backend.Player;
using Corvane.Data.Drivers;

namespace Corvane.Screens.Garage;

/// <summary>A driver as somebody else has made it. It is only to be looked at.</summary>
public sealed class ViewRemoteCharacterState : ViewCharacterDefinition
{
    /// <summary>Speed, power and technique.</summary>
    private readonly TuneUpCardView[] m_tuneUpCardViews = [];

    public Bindable<int> CharacterRank { get; } = new();

    public Bindable<bool> HasRank { get; } = new();

    protected override void OnSetup(ViewCharacterDefinitionParameters parameters)
    {
        base.OnSetup(parameters);
        if (parameters is ViewRemoteCharacterStateParameters { CharacterState: var state })
        {
            (CharacterRank.Value, HasRank.Value) = (state.Rank.Number, true);
            TuneUpCardView.ShowAll(m_tuneUpCardViews, [new StatModifierCharacter(CharacterDefinition.Get(state.Type)!)]);
        }
    }
}
