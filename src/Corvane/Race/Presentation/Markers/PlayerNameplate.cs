using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Race.Presentation;

/// <summary>A racer's name over the picture: it shrinks and fades with the distance, lights up in a boost and ends at the finish line.</summary>
public sealed class PlayerNameplate : Component
{
    private readonly ApplyTeamColours m_colours = null!;
    private readonly Text m_name = null!;
    private readonly OffScreenPointer m_pointer = null!;
    private readonly Arrows m_arrows = new();
    private readonly PlayerNameplates m_nameplates = null!;
    private readonly Colour m_localPlayerDefaultNameColour = Colour.White;
    private readonly Colour m_localPlayerBoostingNameColour = Colour.White;
    private readonly Colour m_networkPlayerDefaultNameColour = Colour.White;
    private readonly Colour m_networkPlayerBoostingNameColour = Colour.White;

    public Bindable<float> DistanceAlpha { get; } = new(1);

    public Bindable<Vector3> DistanceScaleValues { get; } = new(Vector3.One);

    public OffScreenPointer Pointer => m_pointer;

    public Character? TargetCharacter { get; private set; }

    private StateMachine<PlayerNameplateStates> States => field ??= new StateMachine<PlayerNameplateStates>(this);

    public void SetTargetCharacter(Character? character)
    {
        TargetCharacter = character;
        m_pointer.SetTarget(character.OrNull()?.Transform);
        m_pointer.Disabled = false;
        m_name.Content = character.OrNull()?.SessionPlayer?.Name ?? "";
        m_colours.SetTeam(character.OrNull()?.SessionPlayer?.TeamID ?? default);
        States.SetState(PlayerNameplateStates.Default, retriggerIfSame: true);
    }

    /// <summary>Shows the one arrow that tells where a racer is who has left the picture; for all others it points down at the racer.</summary>
    public void SetScreenEdge(ScreenEdge edge)
    {
        bool isLeft = edge is ScreenEdge.Left or ScreenEdge.TopLeft, isRight = edge is ScreenEdge.Right or ScreenEdge.TopRight;
        m_arrows.m_leftArrow.SetActive(isLeft);
        m_arrows.m_rightArrow.SetActive(isRight);
        m_arrows.m_downArrow.SetActive(!isLeft && !isRight);
    }

    public void SetNormalizedDistance(float distance) =>
        (DistanceAlpha.Value, DistanceScaleValues.Value) = (m_nameplates.AlphaCurve.Evaluate(distance), new Vector3(m_nameplates.ScaleCurve.Evaluate(distance)));

    protected override void Awake()
    {
        m_pointer.OnSetNormalizedDistance += SetNormalizedDistance;
        m_pointer.OnSetScreenEdge += SetScreenEdge;
        SetScreenEdge(ScreenEdge.None);
    }

    protected override void Update()
    {
        if (TargetCharacter != null)
        {
            States.Update();
            States.UpdateStateChanges();
        }
    }

    private void Enter_Default() => m_name.Colour = TargetCharacter!.IsFriendly ? m_localPlayerDefaultNameColour : m_networkPlayerDefaultNameColour;

    private void Enter_Boosting() => m_name.Colour = TargetCharacter!.IsFriendly ? m_localPlayerBoostingNameColour : m_networkPlayerBoostingNameColour;

    private void Update_Default()
    {
        if (TargetCharacter!.PowerupBoostComponent.IsActive)
        {
            States.SetState(PlayerNameplateStates.Boosting);
        }
    }

    private void Update_Boosting()
    {
        if (!TargetCharacter!.PowerupBoostComponent.IsActive)
        {
            States.SetState(PlayerNameplateStates.Default);
        }
    }

    /// <summary>The ways in which a plate can point.</summary>
    public sealed class Arrows
    {
        internal readonly SceneObject m_leftArrow = null!;
        internal readonly SceneObject m_rightArrow = null!;
        internal readonly SceneObject m_downArrow = null!;
    }
}
