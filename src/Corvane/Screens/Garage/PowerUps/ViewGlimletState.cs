using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A power-up as the player has it, and whether it is new.</summary>
public sealed class ViewGlimletState : ViewGlimletDefinition, IRosterCard<Glimlet>
{
    private readonly SceneObject? m_selectedMark;
    private readonly ViewGlimletCard? m_viewGlimletCard;

    /// <summary>The player has won it and not taken it along yet.</summary>
    public Bindable<bool> IsNewAndUnassigned { get; } = new();

    public GlimletState ViewedGlimletState => GlimletManager.GetGlimletState(Glimlet);

    public Glimlet Item => Glimlet;

    public QXButton Button => GetComponent<QXButton>()!;

    /// <summary>Marks the card as one of those that are taken along.</summary>
    public void SetSelected(bool selected) => m_selectedMark.OrNull()?.SetActive(selected);

    /// <summary>Shows the level that was just reached.</summary>
    public void OnLevelUp()
    {
        Refresh(ViewParameters);
        m_viewGlimletCard.OrNull()?.OnLevelUp();
    }

    protected override void OnSetup(ViewGlimletDefinitionParameters parameters)
    {
        base.OnSetup(parameters);
        GlimletState state = ViewedGlimletState;
        IsNewAndUnassigned.Value = state is { IsUnlocked: true, UseCount: 0 } && !RESTClient.IsOffline && !GlimletManager.Instance!.IsGlimletInCachedActiveLoadout(parameters.Glimlet);
        m_viewGlimletCard.OrNull()?.Refresh(new ViewGlimletCardParameters(state, parameters.GlimletLevelOverride));
    }
}
