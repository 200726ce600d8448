/*
 * Follows each finger through a small state machine and raises SwipeHandlers when its way fits a
 * bound direction. Update first makes the states chosen in the last frame current, then
 * ReadRawInput takes over the touches, then each finger chooses its next state. Idle starts a
 * gesture, Tracking measures it, and WaitingForNoTouch keeps a finger that has swiped or run out
 * of time from swiping again until it lifts. A finger's SwipeData is carried between frames by its
 * finger id. Initialise must come before Update.
 */
using Corvane.Input.Bindings;
using Corvane.Input.Glyphs;
using Corvane.Input.Modifiers;
using Corvane.Input.Sources;
using Tarvo.Enums;

namespace Corvane.Input.Processors;

/// <summary>Recognises swipes: a finger that goes far enough in one direction, quickly, and lifts.</summary>
public sealed class InputSwipe
{
    private const float InchesInMillimetre = 0.03937008f;

    private float m_gestureActivationTouchScreenLengthInMM = 10;
    private float m_gestureActivationScreenPercentage = 0.1f;
    private float m_gestureTimeoutDefault = 1;
    private bool m_dontSwapTouches;
    /// <summary>
    /// While true, a swipe counts only in the frame in which the finger lifts; false would send it
    /// during the movement.
    /// </summary>
    private bool m_waitForRelease = true;

    /// <summary>
    /// The two dictionaries change places each frame: one holds the fingers of now, the other those
    /// of the frame before.
    /// </summary>
    private Dictionary<int, SwipeData> m_swipeData = [];
    private Dictionary<int, SwipeData> m_swipeDataPrev = [];
    private int m_fingerIdForCurrentSwipe = -1;
    private float m_gestureActivationLengthInPixels;
    private IInputTouchSource? m_inputTouchSource;
    private List<GameInputBinding> m_gameInputBindings = [];

    public event Action<int, GameInput, float>? SwipeHandlers;

    public enum Direction { None, Down, Up, Left, Right }

    private enum State { Idle, Tracking, WaitingForNoTouch }

    /// <summary>How many fingers are on the screen.</summary>
    public int NumSwipes => m_swipeData.Count;

    /// <summary>Where the finger is that moves most, or zero.</summary>
    public Vector2 SwipePosition => m_swipeData.TryGetValue(m_fingerIdForCurrentSwipe, out SwipeData? swipe) ? swipe.Position : default;

    public Vector2 SwipeDelta => m_swipeData.TryGetValue(m_fingerIdForCurrentSwipe, out SwipeData? swipe) ? swipe.Delta : default;

    public void Initialise(GeneratedGlyphMap glyphs, DirectionGlyphMap? swipeGlyphs, IInputTouchSource source, List<GameInputBinding> bindings)
    {
        (m_inputTouchSource, m_gameInputBindings) = (source, bindings);
        foreach (GameInputBinding set in bindings)
        {
            foreach (BindingData data in set.BindingData)
            {
                foreach (SwipeBinding binding in data.SwipeBindings)
                {
                    glyphs.Add(data.GameInput, set.BindingInputType, swipeGlyphs.OrNull()?.GetGlyph(binding.Direction, set.BindingInputType));
                }
            }
        }
        Reset();
        SetSwipeDistances();
    }

    public void Shutdown() => (m_inputTouchSource, m_gameInputBindings) = (null, []);

    /// <summary>Forgets all gestures under way.</summary>
    public void Reset()
    {
        m_fingerIdForCurrentSwipe = -1;
        m_swipeData.Clear();
        m_swipeDataPrev.Clear();
    }

    /// <summary>Works out how far a swipe must go on this screen.</summary>
    public void SetSwipeDistances()
    {
        // At 160 dpi this is 160 * 10 * 0.03937008, about 63 pixels. A dpi of 0 gives a length
        // below 1, and then a tenth of the width serves: 192 pixels of 1920.
        float length = Screen.Dpi * m_gestureActivationTouchScreenLengthInMM * InchesInMillimetre;
        m_gestureActivationLengthInPixels = length < 1 ? m_gestureActivationScreenPercentage * Screen.Width : length;
    }

    public void Update()
    {
        // This must come before ReadRawInput, while the dictionary still holds last frame's
        // fingers; a new finger starts with Idle, the default of the enum.
        foreach (SwipeData swipe in m_swipeData.Values)
        {
            swipe.CurrentState = swipe.NextState;
        }
        ReadRawInput();
        foreach (SwipeData swipe in m_swipeData.Values)
        {
            swipe.NextState = swipe.CurrentState == State.Idle ? HandleIdleState(swipe) : HandleActiveState(swipe);
        }
    }

    private void ReadRawInput()
    {
        (m_swipeData, m_swipeDataPrev) = (m_swipeDataPrev, m_swipeData);
        // After the exchange this holds the fingers of two frames ago. Only touches listed now are
        // put in, so a finger that is gone is forgotten.
        m_swipeData.Clear();
        // Below zero, so that a resting finger is taken too when no other moves; of equals the
        // first wins.
        float furthest = -1;
        int furthestFinger = m_fingerIdForCurrentSwipe;
        for (int i = 0, count = m_inputTouchSource!.GetTouchCount(); i < count; i++)
        {
            Touch touch = m_inputTouchSource.GetTouch(i);
            if (!m_swipeDataPrev.TryGetValue(touch.FingerId, out SwipeData? swipe))
            {
                swipe = new SwipeData();
            }
            (swipe.Position, swipe.Delta, swipe.Phase) = (touch.Position, touch.DeltaPosition, touch.Phase);
            m_swipeData[touch.FingerId] = swipe;
            if (touch.DeltaPosition.LengthSquared() > furthest)
            {
                (furthest, furthestFinger) = (touch.DeltaPosition.LengthSquared(), touch.FingerId);
            }
        }
        // With m_dontSwapTouches false the choice is made anew each frame. Without touches the old
        // id stays, but SwipePosition and SwipeDelta then find no entry and give zero.
        if (!m_dontSwapTouches || !m_swipeData.ContainsKey(m_fingerIdForCurrentSwipe))
        {
            m_fingerIdForCurrentSwipe = furthestFinger;
        }
    }

    private State HandleIdleState(SwipeData swipe)
    {
        // The first frame of a finger only sets the start; no swipe can be found before the next
        // Update.
        swipe.BeginGesture();
        swipe.Time += Time.Delta;
        return State.Tracking;
    }

    private State HandleActiveState(SwipeData swipe)
    {
        // The gesture is tested before the phase resets it, because with m_waitForRelease the
        // swipe is found in the very frame of lifting.
        bool detected = UpdateGesture(swipe);
        if (swipe.Phase == TouchPhase.Ended)
        {
            swipe.BeginGesture();
            swipe.LastDirection = Direction.None;
            return State.Idle;
        }
        return detected || swipe.Time > m_gestureTimeoutDefault ? State.WaitingForNoTouch : swipe.CurrentState;
    }

    /// <summary>Looks whether the finger has made a swipe by now; true in the frame in which it has.</summary>
    private bool UpdateGesture(SwipeData swipe)
    {
        if (swipe.Time > m_gestureTimeoutDefault)
        {
            swipe.LastDirection = Direction.None;
            return false;
        }
        (Direction direction, float length) = Dominant(swipe.Position - swipe.StartPosition + swipe.StartDelta);
        bool detected = false;
        // A finger first seen at x 100 after moving 8 in that frame, and now at 170, has gone 78
        // to the right. LastDirection lets a gesture send only once.
        if (length > m_gestureActivationLengthInPixels && direction != Direction.None && swipe.LastDirection == Direction.None
            && swipe.Phase == (m_waitForRelease ? TouchPhase.Ended : TouchPhase.Moved))
        {
            detected = Send(direction, swipe.StartPosition);
        }
        swipe.Time += Time.Delta;
        if (detected)
        {
            swipe.LastDirection = direction;
        }
        return detected;
    }

    /// <summary>Sends what the bindings make of a swipe; true when one of them asked for this direction there.</summary>
    private bool Send(Direction direction, Vector2 start)
    {
        bool asked = false;
        foreach (GameInputBinding set in m_gameInputBindings)
        {
            foreach (BindingData data in set.BindingData)
            {
                foreach (SwipeBinding binding in data.SwipeBindings)
                {
                    if (binding.Direction != direction || !binding.ValidSwipePosition(start))
                    {
                        continue;
                    }
                    // Set before the modifiers run, so a swipe whose value they bring to zero
                    // still counts as made.
                    asked = true;
                    float value = InputModifier.Apply(binding.Modifiers, 1, Time.Delta, data.GameInput);
                    if (!MathUtilities.WithinTolerance(value, 0))
                    {
                        SwipeHandlers?.Invoke(set.JoystickIndex, data.GameInput, value);
                    }
                }
            }
        }
        return asked;
    }

    /// <summary>
    /// The longer axis decides and its length alone counts: (30, -50) gives Down and 50. On a tie
    /// the horizontal axis wins, so (40, 40) gives Right; no movement gives None.
    /// </summary>
    private static (Direction Direction, float Length) Dominant(Vector2 way)
    {
        float length = Math.Abs(way.X);
        if (Math.Abs(way.Y) > length)
        {
            return (way.Y > 0 ? Direction.Up : Direction.Down, Math.Abs(way.Y));
        }
        return (way.X < 0 ? Direction.Left : way.X > 0 ? Direction.Right : Direction.None, length);
    }

    /// <summary>A finger and the gesture that it is making.</summary>
    private sealed class SwipeData
    {
        public Vector2 Position { get; set; }

        public Vector2 Delta { get; set; }

        public TouchPhase Phase { get; set; }

        public State CurrentState { get; set; }

        /// <summary>Takes effect in the next frame.</summary>
        public State NextState { get; set; }

        public Vector2 StartPosition { get; private set; }

        /// <summary>How far the finger moved in the frame in which the gesture began; that counts towards the swipe.</summary>
        public Vector2 StartDelta { get; private set; }

        public float Time { get; set; }

        public Direction LastDirection { get; set; }

        public void BeginGesture() => (StartPosition, StartDelta, Time) = (Position, Delta, 0);
    }
}
