namespace Corvane.Ui.Kit;

/// <summary>Keeps the front of its object towards the camera.</summary>
public sealed class FaceCamera : Component
{
    protected override void LateUpdate()
    {
        if (Camera.Main.OrNull() is { } camera && camera.Transform.Position != Transform.Position)
        {
            Transform.LookAt(camera.Transform.Position);
        }
    }
}
