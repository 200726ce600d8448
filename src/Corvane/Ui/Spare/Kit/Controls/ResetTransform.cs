namespace Corvane.Ui.Kit;

/// <summary>Puts an object back to where its parent is, for what a scene calls.</summary>
public sealed class ResetTransform : Component
{
    /// <summary>The own one without another.</summary>
    private Transform? m_targetTransform;

    public void ResetPosition() => m_targetTransform!.LocalPosition = Vector3.Zero;

    public void ResetRotation() => m_targetTransform!.LocalRotation = Quaternion.Identity;

    /// <summary>Nothing is left to be seen of the object.</summary>
    public void ResetScale() => m_targetTransform!.LocalScale = Vector3.Zero;

    protected override void Awake() => m_targetTransform = m_targetTransform.OrNull() ?? Transform;
}
