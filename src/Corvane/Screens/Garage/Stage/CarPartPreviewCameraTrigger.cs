using Corvane.Localisation;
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

    /// <summary>How much nearer the eye comes while nothing lies beside the kart.</summary>
    private readonly Vector3 m_closeShift;
    private Vector3 m_shift;
    private Vector3 m_driversShift;
    private bool m_zoomedOut = true;

    private Vector3 WantedShift => m_zoomedOut ? m_driversShift : m_driversShift + ReadingDirection.Turn(m_closeShift);

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest(EventNames.CarPartPreviewCharacterChanged, this);
        QXEventDispatch.RegisterInterest(EventNames.CarPartDetailsToggled, this);
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    protected override void LateUpdate()
    {
        if (m_shift != WantedShift)
        {
            Vector3 rest = WantedShift - m_shift, step = rest.Length() < Near ? rest : rest * Maths.Clamp01(Time.UnscaledDelta * Speed);
            m_eye.LocalPosition += step;
            m_shift += step;
        }
    }

    private void Event_CarPartPreviewCharacterChanged(Characters character)
    {
        CharacterCameraPositions.CameraIdentifier wanted = m_characterCameraPositions.GetCameraIdentifier(character);
        m_driversShift = Array.Find(m_mainCameraProxies, proxy => proxy.Identifier == wanted)?.Shift ?? default;
    }

    private void Event_CarPartDetailsToggled(bool isToggled) => m_zoomedOut = isToggled;

    /// <summary>By how much the eye is elsewhere than usually.</summary>
    public sealed class CameraProxy
    {
        public CharacterCameraPositions.CameraIdentifier Identifier { get; set; }

        public Vector3 Shift { get; set; }
    }
}
