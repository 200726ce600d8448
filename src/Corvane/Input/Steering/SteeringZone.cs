using Corvane.Data.Racing;
using Tarvo.Enums;
using SteeringInputSettingsData = ClientDataApi.SteeringInputSettingsData;

namespace Corvane.Input.Steering;

/// <summary>The part of the screen that steers, and what a finger at some place in it means.</summary>
internal sealed class SteeringZone
{
    /// <summary>The share of the screen's width, at each side, that thumbs do not reach well.</summary>
    private const float Edge = 0.01f;

    // three screen widths in inches, and how much of the width steers there
    private Vector3 m_widthsInInches = new(0, 5, 10);
    private Vector3 m_widthsActive = new(1, 0.75f, 0.5f);

    // the band from which the big wheel is measured, as shares of the height
    private float m_heightMinActive = 0.1f;
    private float m_heightMaxActive = 0.5f;

    private Vector2 m_screen;
    private Vector2 m_active;
    private Vector2 m_min;
    private Vector2 m_max;
    private Vector2 m_cachedMin;
    private Vector2 m_cachedMax;

    public SteeringScheme Scheme { get; private set; }

    /// <summary>Where the steering control is drawn: its place, width and height as shares of the screen.</summary>
    public Vector4 DisplayArea { get; private set; }

    /// <summary>Before the screen was measured no place means anything.</summary>
    public bool IsInitialised => m_screen != default;

    public bool HasScreenChanged => IsInitialised && m_screen != new Vector2(Screen.Width, Screen.Height);

    /// <summary>Whether the hand holds a wheel or stick, which then steers straight on where it was taken. Else it counts how far from the middle of the screen a finger is.</summary>
    public bool IsHeld { get; private set; }

    private float Middle => (m_min.X + m_max.X) / 2;

    public void Initialise(SteeringScheme scheme, SteeringSensitivity sensitivity, RaceDataDefinition raceSettings)
    {
        (Scheme, m_screen) = (scheme, new Vector2(Screen.Width, Screen.Height));
        if (scheme == SteeringScheme.Thumbstick)
        {
            // the zone itself is placed where the finger comes down
            m_active = new Vector2(raceSettings.Settings.ThumbstickRangeInches * Screen.Dpi / m_screen.X, 0);
            return;
        }
        // the mini wheel is small, so it always answers quickly
        if (raceSettings.GetSteeringInputData(scheme == SteeringScheme.MiniWheel ? SteeringSensitivity.High : sensitivity) is { } settings)
        {
            TakeOver(settings);
        }
        SetBounds();
    }

    /// <summary>
    /// Somebody begins to steer. Small wheel and stick come to the hand; the big wheel is held by a finger that comes down on it or close by,
    /// where the last bend may have left the thumb, by the mouse from anywhere, and by whoever takes over from them.
    /// </summary>
    /// <param name="wheel">Where the big wheel is drawn, if it is.</param>
    public void TakeHold(Vector2 point, Rect? wheel)
    {
        if (Scheme != SteeringScheme.BigWheel)
        {
            IsHeld = true;
            SetSteerOrigin(point, m_active.X * m_screen.X / 2);
        }
        else if (wheel is { } drawn && (IsHeld || !Engine.Input.TouchedByFinger || drawn.Inside(new Vector4(-drawn.Width / 2)).Contains(point)))
        {
            IsHeld = true;
            SetSteerOrigin(point, m_active.X * drawn.Width);               // half its width where half of the screen steers
        }
        else
        {
            LetGo();
        }
    }

    /// <summary>Nobody steers any more.</summary>
    public void LetGo()
    {
        if (IsHeld && Scheme == SteeringScheme.BigWheel)
        {
            SetBounds();
        }
        IsHeld = false;
    }

    /// <summary>
    /// How far a place steers. Lower places steer more: the finger's way from the middle is lengthened as if a ray from the middle of the
    /// band's lower edge ran through the finger up to the band's upper edge.
    /// </summary>
    public float AmountAt(Vector2 point)
    {
        (float low, float top) = Scheme switch
        {
            SteeringScheme.MiniWheel => (Math.Max(m_min.Y, 0), m_max.Y),
            SteeringScheme.BigWheel when !IsHeld => (m_screen.Y * m_heightMinActive, m_screen.Y * m_heightMaxActive),
            _ => (0, 0),
        };
        float x = point.X, y = Math.Clamp(point.Y, low, Math.Max(low, top)), away = x - Middle;
        if (y < top && away != 0)
        {
            x = y > low ? Middle + ((top - low) * away / (y - low)) : away > 0 ? m_max.X : m_min.X;
        }
        return ((Math.Clamp(x, m_min.X, m_max.X) - m_min.X) * 2 / (m_max.X - m_min.X)) - 1;
    }

    /// <summary>Slides the big wheel's zone along, so that a finger beyond its edge sits on the edge. A wheel that is held stays, so that the way back to where it was taken ends the bend.</summary>
    public void Follow(Vector2 point)
    {
        if (IsHeld)
        {
            return;
        }
        float x = Math.Clamp(point.X, 0, m_screen.X);
        float slide = x < m_min.X ? x - m_min.X : x > m_max.X ? x - m_max.X : 0;
        m_min.X += slide;
        m_max.X += slide;
        Display(new Vector2(x, Math.Clamp(point.Y, 0, m_screen.Y)));
    }

    /// <summary>Puts the zone back where it was before a finger pulled it along.</summary>
    public void Restore() => (m_min, m_max) = (m_cachedMin, m_cachedMax);

    /// <summary>Puts the zone under the hand, and near the edge of the screen makes it smaller, so that both sides can be reached from wherever it is taken.</summary>
    private void SetSteerOrigin(Vector2 point, float half)
    {
        float edge = Edge * m_screen.X, x = Math.Clamp(point.X, 3 * edge, m_screen.X - (3 * edge));
        half = Math.Min(half, Math.Min(x, m_screen.X - x) - edge);
        (m_min.X, m_max.X) = (x - half, x + half);
        if (Scheme == SteeringScheme.MiniWheel)
        {
            (m_min.Y, m_max.Y) = (point.Y - (m_active.Y * m_screen.Y), point.Y);
        }
        (m_cachedMin, m_cachedMax) = (m_min, m_max);
        Display(new Vector2(x, point.Y));
    }

    private void TakeOver(SteeringInputSettingsData settings)
    {
        m_widthsInInches = new Vector3(settings.ScreenWidthMinInInches, settings.ScreenWidthMidInInches, settings.ScreenWidthMaxInInches);
        m_widthsActive = new Vector3(settings.ScreenWidthMinActive, settings.ScreenWidthMidActive, settings.ScreenWidthMaxActive);
        (m_heightMinActive, m_heightMaxActive) = (settings.ScreenHeightMinActive, settings.ScreenHeightMaxActive);
    }

    private void SetBounds()
    {
        Vector3 curve = MathUtilities.QuadraticFromPoints(m_widthsInInches.X, m_widthsActive.X, m_widthsInInches.Y, m_widthsActive.Y, m_widthsInInches.Z, m_widthsActive.Z);

        // the curve is drawn for handheld screens; on a monitor it would leave nothing to steer with
        float width = MathUtilities.QuadraticEvaluate(Math.Clamp(m_screen.X / Screen.Dpi, m_widthsInInches.X, m_widthsInInches.Z), curve);
        m_active = new Vector2(width, m_heightMaxActive - m_heightMinActive);
        float margin = (1 - width) / 2 * m_screen.X;
        (m_min, m_max) = (new Vector2(margin, 0), new Vector2(m_screen.X - margin, m_active.Y * m_screen.Y));
        (m_cachedMin, m_cachedMax) = (m_min, m_max);
    }

    private void Display(Vector2 place) => DisplayArea = new Vector4(place / m_screen, (m_max.X - m_min.X) / m_screen.X, m_active.Y);
}
