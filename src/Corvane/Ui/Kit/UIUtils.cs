namespace Corvane.Ui.Kit;

/// <summary>Small services for elements of the interface.</summary>
public static class UIUtils
{
    private const float FrontPlane = 0.001f;

    /// <summary>Where a place in the world is seen, in pixels. One behind the camera is first moved just before it, so that it still tells the way.</summary>
    public static Vector3 ProjectToFrontPlaneish(Camera camera, out bool isBehind, Vector3 world)
    {
        Transform eye = camera.Transform;
        float ahead = Vector3.Dot(world - eye.Position, eye.Forward);
        isBehind = ahead < FrontPlane;
        return camera.WorldToScreen(isBehind ? world + (eye.Forward * (FrontPlane - ahead)) : world);
    }
}
