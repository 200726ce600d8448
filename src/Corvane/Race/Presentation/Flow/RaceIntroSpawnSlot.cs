using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>A place on a stage that borrows a racer's body and turns it as it would be seen from the race's camera: for shows that have a stage of their own.</summary>
[ExecutionOrder(FrameOrder.Camera + 1)]
public sealed class RaceIntroSpawnSlot : Component
{
    private readonly Camera? m_slotCamera;
    private CharacterBase? m_character;
    private Transform? m_mainCamera;
    private Transform? m_originalParent;

    public void TakeCharacterSkeleton(CharacterBase racer)
    {
        Transform body = BodyOf(racer);
        (m_character, m_originalParent, m_mainCamera) = (racer, body.Parent, CameraController.Instance.OrNull()?.MainCamera.OrNull()?.Transform);
        Move(body, Transform);
    }

    public void ReturnCharacterSkeleton()
    {
        if (m_character.OrNull() is { } racer)
        {
            Move(BodyOf(racer), m_originalParent);
            m_character = null;
        }
    }

    protected override void LateUpdate()
    {
        if (m_slotCamera != null && m_mainCamera != null && m_character.OrNull() is { } racer)
        {
            Quaternion look = Maths.LookRotation(racer.Transform.Position - m_mainCamera.Position);
            Transform.Rotation = Quaternion.Inverse(look) * racer.Transform.Rotation;
        }
    }

    private static Transform BodyOf(CharacterBase racer) => racer.GetComponent<CharacterSetup>()!.RenderableSceneObject!.Transform;

    private static void Move(Transform body, Transform? parent)
    {
        body.SetParent(parent, false);
        (body.LocalPosition, body.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
    }
}
