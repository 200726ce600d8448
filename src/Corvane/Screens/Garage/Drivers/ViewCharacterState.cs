using Corvane.Backend.Player;
using Corvane.Data.Drivers;
using Corvane.Input.Mapping;
using Corvane.Meta.Roster;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A driver as the player has made it: its rank, its kart, what both of them are good at, and its place in the team.</summary>
public sealed class ViewCharacterState : ViewCharacterDefinition, IRosterCard<ViewCharacterState, Characters>
{
    private static readonly Colour s_notWon = Colour.Parse("#0C2C36");

    /// <summary>Speed, power and technique.</summary>
    private readonly TuneUpCardView[] m_tuneUpCardViews = [];

    /// <summary>The player wants to look at a driver.</summary>
    public static FastAction<ViewCharacterState>? OnNavigated { get; set; }

    /// <summary>The driver is to join a team.</summary>
    public static FastAction<ViewCharacterState>? OnSwitchInSelected { get; set; }

    /// <summary>The driver is to leave its team.</summary>
    public static FastAction<ViewCharacterState>? OnSwitchOutSelected { get; set; }

    public static FastAction<ViewCharacterState>? OnShowDetails { get; set; }

    /// <summary>The player wants to dress the driver's kart.</summary>
    public static FastAction<ViewCharacterState>? OnShowGarage { get; set; }

    static FastAction<ViewCharacterState>? IRosterCard<ViewCharacterState, Characters>.OnChosen
    {
        get => OnSwitchInSelected;
        set => OnSwitchInSelected = value;
    }

    public Bindable<int> CharacterRank { get; } = new();

    public Bindable<bool> HasRank { get; } = new();

    /// <summary>The next rank only has to be taken.</summary>
    public Bindable<bool> CanRankUp { get; } = new();

    /// <summary>The place in the team, of which the first one races; -1 for none.</summary>
    public Bindable<int> LoadoutIndex { get; } = new(-1);

    public Bindable<bool> Assigned { get; } = new();

    /// <summary>The driver can join the team: the player has won it, or practice lends it.</summary>
    public Bindable<bool> Unlocked { get; } = new(true);

    /// <summary>Who is still to be won is a dark shape.</summary>
    public Bindable<Colour> PortraitColour { get; } = new(Colour.White);

    /// <summary>Whether the page has marked the card.</summary>
    public Bindable<bool> Selected { get; } = new();

    public Bindable<Sprite?> SelectedFrame { get; } = new();

    /// <summary>The driver has raced for the player.</summary>
    public Bindable<bool> IsUsed { get; } = new();

    public Characters Item => Character;

    public QXButton Button => GetComponent<QXButton>()!;

    /// <summary>A click only shows the driver; keys and gamepad, which have shown it on their way, go on at once. One who has still to be won says how.</summary>
    public void Action_Select()
    {
        if (ControlMapping.LastInputType is InputType.Mouse or InputType.Touch)
        {
            OnNavigated.Invoke(this);
        }
        else if (Unlocked)
        {
            OnSwitchInSelected.Invoke(this);
        }
        else
        {
            FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(LockedDescription, pushMessageToFront: true);
        }
    }

    public void Action_StartSwitching() => OnSwitchOutSelected.Invoke(this);

    public void Action_ShowCharacterDetailDialog() => OnShowDetails.Invoke(this);

    public void Action_ShowCharacterGarage() => OnShowGarage.Invoke(this);

    protected override void OnSetup(ViewCharacterDefinitionParameters parameters)
    {
        base.OnSetup(parameters);
        CharacterState state = CharactersManager.GetCharacterState(parameters.Character);
        (CharacterRank.Value, HasRank.Value, CanRankUp.Value, IsUsed.Value) = (state.Rank.Number, !state.IsLocked, state.IsRankable, state.UseCount > 0);
        CharactersManager manager = CharactersManager.Instance!;
        CharacterLoadout team = parameters.Loadout == 0 ? manager.ActiveCachedCharacterLoadout : parameters.Loadout;
        LoadoutIndex.Value = Array.FindIndex(manager.GetCachedCharacterSlots(team), slot => slot.Character == parameters.Character);
        Assigned.Value = LoadoutIndex >= 0;
        Unlocked.Value = PracticeLoan.CanJoin(parameters.Character, team);
        PortraitColour.Value = Unlocked ? Colour.White : s_notWon;
        GetComponent<ElementIdentifier>().OrNull()?.SetID(!Assigned ? "UnlockedCharacter" : LoadoutIndex == 0 ? "LeadCharacter" : "AssignedCharacter");
        CharacterDefinition definition = CharacterDefinition.Get(parameters.Character)!;
        SelectedFrame.Value = definition.ProfileDefinition?.SelectedFrameImage.OrNull() ?? Engine.Resources.Load<Sprite>("frame_select");
        TuneUpCardView.ShowAll(
            m_tuneUpCardViews,
            [new StatModifierCharacter(definition), new CarPartsStatModifier(CarPartsManager.CompleteCarParts(parameters.Character, state.CarParts))],
            new SynergyStatModifier(definition, Synergy));
    }
}
