namespace Corvane.Race.Presentation;

/// <summary>Leads the camera from where it was into a rig. It sits beside the rig.</summary>
public abstract class CameraTransition : Component
{
    /// <summary>One bit for each state from which it may lead.</summary>
    private readonly int m_validTransitionSources = 0xFF;

    public bool TransitionInProgress { get; protected set; }

    public bool IsValidForTransitionFrom(CameraStates state) => new BitFlags32(m_validTransitionSources).IsIndexSet((int)state);

    public abstract void Prepare(Transform cameraTransform, float cameraAngle, CameraProxy newProxy);

    public abstract LightweightTransform ProcessTransformTransition(LightweightTransform from, LightweightTransform to);

    public abstract float ProcessFOVTransition(float from, float to);

    /// <summary>How far a part of the transition has come after this frame; a part without length is over at once.</summary>
    protected static float Advance(float progress, float seconds) => seconds == 0 ? 1 : Maths.Clamp01(progress + (Time.Delta / seconds));
}
