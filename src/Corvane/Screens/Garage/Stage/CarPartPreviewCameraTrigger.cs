using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Steps back, or nearer, for each driver who comes onto the turntable.</summary>
public sealed class CarPartPreviewCameraTrigger : Component
{
    private const float Speed = 8;
    private const float Near = 0.002f;

    private readonly CharacterCameraPositions m_characterCameraPositions = null!;
    private readonly CameraProxy[] m_mainCameraProxies = [];
    private readonly Transform m_eye = null!;
    private Vector3 m_shift;
    private Vector3 m_wantedShift;

    protected override void OnEnable() => QXEventDispatch.RegisterInterest("CarPartPreviewCharacterChanged", this);

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    protected override void LateUpdate()
    {
        if (m_shift != m_wantedShift)
        {
            Vector3 rest = m_wantedShift - m_shift, step = rest.Length() < Near ? rest : rest * Maths.Clamp01(Time.UnscaledDelta * Speed);
            m_eye.LocalPosition += step;
            m_shift += step;
        }
    }

    private void Event_CarPartPreviewCharacterChanged(Characters character)
    {
        CharacterCameraPositions.CameraIdentifier wanted = m_characterCameraPositions.GetCameraIdentifier(character);
        m_wantedShift = Array.Find(m_mainCameraProxies, proxy => proxy.Identifier == wanted)?.Shift ?? default;
    }

    /// <summary>By how much the eye is elsewhere than usually.</summary>
    public sealed class CameraProxy
    {
        public CharacterCameraPositions.CameraIdentifier Identifier { get; set; }

        public Vector3 Shift { get; set; }
    }
}
