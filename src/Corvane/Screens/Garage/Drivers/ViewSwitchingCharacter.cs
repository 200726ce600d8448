using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A driver who can join a team. It tells when that would only dress somebody of the team differently.</summary>
public sealed class ViewSwitchingCharacter : ViewBase<ViewSwitchingCharacterParameters>
{
    private readonly ViewCharacterState m_viewCharacterState = null!;

    /// <summary>The chosen driver would take the place of a variant of itself.</summary>
    public Bindable<bool> SelectedToSwapWithVariant { get; } = new();

    public ViewCharacterState ViewCharacterState => m_viewCharacterState;

    /// <summary>Hears which card of all the player looks at now.</summary>
    public void UpdateSelectedCharacter(ViewCharacterState selected)
    {
        var parameters = (ViewSwitchingCharacterParameters)ViewParameters!;
        Characters own = m_viewCharacterState.Character, leaving = parameters.SwitchingCharacter;
        bool isSibling = IsVariantOf(selected.Character, own) && leaving != own && m_viewCharacterState.Assigned;
        bool hasSibling = selected.Character == own && parameters.AssignedCharacters.Any(card => IsVariantOf(card.Character, own) && card.Character != leaving);
        SelectedToSwapWithVariant.Value = (isSibling || hasSibling) && selected.Unlocked;
    }

    protected override void OnSetup(ViewSwitchingCharacterParameters parameters) => m_viewCharacterState.Refresh(parameters.CharacterParameters);

    protected override void OnShutdown() => m_viewCharacterState.Shutdown();

    private static bool IsVariantOf(Characters one, Characters other) => one != other && CharactersManager.DoVariantBasesMatch(one, other);
}
