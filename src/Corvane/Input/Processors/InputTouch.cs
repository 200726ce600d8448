/*
 * Follows up to five fingers and raises events for taps, double taps, holds, touches and releases,
 * as the fixed bindings ask. Each Update clears the tap flags, runs the double tap timer down and
 * then takes three steps in order: FollowFingers marks who has lifted, ReportTapsAndHolds uses the
 * marks and drops those fingers, and ReportTouches reads the source again for the plain positions.
 * m_tapData keeps a finger's history between frames, while m_touchPositions is filled anew each
 * time. Initialise must come before Update.
 */
using Corvane.Input.Bindings;
using Corvane.Input.Glyphs;
using Corvane.Input.Sources;
using Tarvo.Enums;

namespace Corvane.Input.Processors;

/// <summary>Tells taps, held fingers and touches apart and turns them into game inputs.</summary>
public sealed class InputTouch
{
    private const int MaxTapTouchesToProcess = 5;
    private const float InchesInMillimetre = 0.03937008f;
    /// <summary>
    /// A finger that is down for longer than this, without having gone too far before, counts as
    /// held.
    /// </summary>
    private const float TapDeactivationTimeInSeconds = 0.25f;

    private readonly List<TapDetectionData> m_tapData = new(MaxTapTouchesToProcess);
    private readonly List<Vector2> m_touchPositions = new(MaxTapTouchesToProcess);
    private float m_doubleTapTimeLimit = 0.5f;
    private float m_gestureActivationLengthInMM = 10;
    /// <summary>
    /// At 160 dpi this is 160 * 10 * 0.03937008 * 0.9, about 57 pixels, against 63 for a swipe.
    /// </summary>
    private float m_tapDeactivationLengthInPixels;
    /// <summary>
    /// The time left in which a tap counts as the second of a pair; at zero or less the next tap is
    /// a first one.
    /// </summary>
    private float m_doubleTapTimer;
    private Vector2 m_lastTouchPosition;
    private IInputTouchSource? m_inputTouchSource;
    private List<GameInputBinding> m_gameInputBindings = [];

    /// <summary>Comes each frame with the first finger on the screen.</summary>
    public event Action<GameInput, Vector2>? TouchHandlers;

    /// <summary>Comes once all fingers are gone, with the place of the last one.</summary>
    public event Action<GameInput, Vector2>? TouchReleaseHandlers;

    /// <summary>Comes each frame with all fingers; the list is valid during the call only.</summary>
    public event Action<GameInput, IReadOnlyList<Vector2>>? MultiTouchHandlers;

    public event Action<GameInput, Vector2>? MultiTouchReleaseHandlers;

    public event Action<GameInput, Vector2>? TapHandlers;

    /// <summary>Comes with the way from the first tap to the second.</summary>
    public event Action<GameInput, Vector2>? DoubleTapHandlers;

    public event Action<GameInput>? HoldHandlers;

    public event Action<GameInput, float>? HoldPressureHandlers;

    /// <summary>Where the finger of the last tap came down.</summary>
    public Vector2 TapPosition { get; set; }

    public Vector2 PreviousTapPosition { get; set; }

    /// <summary>
    /// Stays true from the tap until the next Update begins.
    /// </summary>
    public bool TapDetected { get; private set; }

    public bool DoubleTapDetected { get; private set; }

    /// <summary>
    /// While tap and hold handlers run, this is still the count of the frame before, as
    /// ReportTouches comes last.
    /// </summary>
    public int TouchCount => m_touchPositions.Count;

    public void Initialise(GeneratedGlyphMap glyphs, FixedBindingsGlyphMap? gestureGlyphs, IInputTouchSource source, List<GameInputBinding> bindings)
    {
        (m_inputTouchSource, m_gameInputBindings) = (source, bindings);
        foreach (GameInputBinding set in bindings)
        {
            foreach (BindingData data in set.BindingData.Where(data => data.FixedBindings.AnySet))
            {
                glyphs.Add(data.GameInput, set.BindingInputType, gestureGlyphs.OrNull()?.GetGlyph(data.FixedBindings.Flags, set.BindingInputType));
            }
        }
        // a tap ends a little before a swipe begins, so that no finger is both
        m_tapDeactivationLengthInPixels = Screen.Dpi * (m_gestureActivationLengthInMM * InchesInMillimetre) * 0.9f;
    }

    public void Shutdown() => (m_inputTouchSource, m_gameInputBindings) = (null, []);

    public void Update()
    {
        TapDetected = DoubleTapDetected = false;
        m_doubleTapTimer -= Time.Delta;
        FollowFingers();
        ReportTapsAndHolds();
        ReportTouches();
    }

    private void FollowFingers()
    {
        // A known finger counts as lifted until the source shows otherwise, so one that vanishes
        // without an Ended phase is finished too.
        foreach (TapDetectionData finger in m_tapData)
        {
            finger.Finished = true;
        }
        for (int i = 0, count = m_inputTouchSource!.GetTouchCount(); i < count; i++)
        {
            Touch touch = m_inputTouchSource.GetTouch(i);
            if (Find(touch.FingerId) is { } known)
            {
                known.Follow(touch, m_tapDeactivationLengthInPixels);
            }
            else if (m_tapData.Count < MaxTapTouchesToProcess)
            {
                // A sixth finger has to wait for a free place, and places are freed only later, in
                // ReportTapsAndHolds. Its down point is then where it is at that time, not where
                // it first touched.
                m_tapData.Add(new TapDetectionData(touch));
            }
        }
    }

    private TapDetectionData? Find(int fingerId)
    {
        foreach (TapDetectionData finger in m_tapData)
        {
            if (finger.FingerId == fingerId)
            {
                return finger;
            }
        }
        return null;
    }

    private void ReportTapsAndHolds()
    {
        bool held = false;
        for (int i = 0; i < m_tapData.Count; i++)
        {
            TapDetectionData finger = m_tapData[i];
            if (finger.Finished)
            {
                // There is one tap a frame at most: when two fingers lift together, the earlier in
                // the list taps and the other is dropped without an event.
                if (!TapDetected && !finger.Invalid)
                {
                    Tap(finger.DownPoint);
                }
                // Stepping back keeps the finger that moves into this place from being skipped.
                m_tapData.RemoveAt(i--);
            }
            else if (finger.Held && !held)
            {
                // Only the first held finger in the list reports, and it does so again each frame
                // until it lifts.
                held = true;
                Hold(finger.Pressure);
            }
        }
    }

    /// <summary>
    /// The positions and flags are set before the handlers run, so that these can read the new
    /// ones.
    /// </summary>
    private void Tap(Vector2 point)
    {
        (PreviousTapPosition, TapPosition) = (TapPosition, point);
        (TapDetected, DoubleTapDetected) = (true, m_doubleTapTimer > 0);
        // Only a single tap starts the timer. With taps at 0, 0.3 and 0.6 seconds, the second
        // finds 0.2 left and is a double tap; the third finds the time used up, is single and
        // starts the timer again.
        if (!DoubleTapDetected)
        {
            m_doubleTapTimer = m_doubleTapTimeLimit;
        }
        foreach (BindingData data in Bound(FixedBindingFlags.BindToTap | FixedBindingFlags.BindToDoubleTap))
        {
            if (data.FixedBindings.Has(FixedBindingFlags.BindToTap))
            {
                TapHandlers?.Invoke(data.GameInput, TapPosition);
            }
            if (DoubleTapDetected && data.FixedBindings.Has(FixedBindingFlags.BindToDoubleTap) && DoubleTapHandlers is not null)
            {
                QXOutput.LogError("Double Taps support not fully implemented!");
                DoubleTapHandlers(data.GameInput, TapPosition - PreviousTapPosition);
            }
        }
    }

    private void Hold(float pressure)
    {
        if (HoldHandlers is null && HoldPressureHandlers is null)
        {
            return;
        }
        foreach (BindingData data in Bound(FixedBindingFlags.BindToHold | FixedBindingFlags.BindToHoldPressure))
        {
            if (data.FixedBindings.Has(FixedBindingFlags.BindToHold) && HoldHandlers is not null)
            {
                QXOutput.LogError("Hold support not fully implemented!");
                HoldHandlers(data.GameInput);
            }
            if (data.FixedBindings.Has(FixedBindingFlags.BindToHoldPressure) && HoldPressureHandlers is not null)
            {
                QXOutput.LogError("Hold pressure support not fully implemented!");
                HoldPressureHandlers(data.GameInput, pressure);
            }
        }
    }

    private void ReportTouches()
    {
        // This must be read before the list is cleared: a release goes out only in the frame in
        // which the list turns from filled to empty.
        bool touchedBefore = m_touchPositions.Count > 0;
        m_touchPositions.Clear();
        for (int i = 0, count = Math.Min(m_inputTouchSource!.GetTouchCount(), MaxTapTouchesToProcess); i < count; i++)
        {
            Touch touch = m_inputTouchSource.GetTouch(i);
            // A finger that has just lifted can still be listed by the source, but no longer
            // counts as touching.
            if (touch.Phase is not (TouchPhase.Ended or TouchPhase.Canceled))
            {
                m_touchPositions.Add(touch.Position);
            }
        }
        if (m_touchPositions.Count > 0)
        {
            // Kept for the release, when no position is left to read.
            m_lastTouchPosition = m_touchPositions[0];
            Report(FixedBindingFlags.BindToTouch, TouchHandlers, FixedBindingFlags.BindToMultiTouch, MultiTouchHandlers, m_touchPositions);
        }
        else if (touchedBefore)
        {
            Report(FixedBindingFlags.BindToTouchRelease, TouchReleaseHandlers, FixedBindingFlags.BindToMultiTouchRelease, MultiTouchReleaseHandlers, m_lastTouchPosition);
        }
    }

    /// <summary>
    /// The single handlers get m_lastTouchPosition in both uses. The multi handlers get the value:
    /// all positions while touched, the last position at the release. One finger is enough for
    /// them.
    /// </summary>
    private void Report<T>(FixedBindingFlags single, Action<GameInput, Vector2>? singleHandlers, FixedBindingFlags multi, Action<GameInput, T>? multiHandlers, T value)
    {
        foreach (GameInputBinding set in m_gameInputBindings)
        {
            foreach (BindingData data in set.BindingData)
            {
                if (data.FixedBindings.Has(single))
                {
                    singleHandlers?.Invoke(data.GameInput, m_lastTouchPosition);
                }
                if (data.FixedBindings.Has(multi))
                {
                    multiHandlers?.Invoke(data.GameInput, value);
                }
            }
        }
    }

    private IEnumerable<BindingData> Bound(FixedBindingFlags flags) =>
        m_gameInputBindings.SelectMany(set => set.BindingData).Where(data => data.FixedBindings.Has(flags));

    /// <summary>A finger on its way to being a tap, or not.</summary>
    private sealed class TapDetectionData(Touch touch)
    {
        private float m_downTime;

        public Vector2 DownPoint { get; } = touch.Position;

        public int FingerId { get; } = touch.FingerId;

        /// <summary>It moved too far to be a tap.</summary>
        public bool Invalid { get; private set; }

        public bool Finished { get; set; }

        public bool Held { get; private set; }

        public float Pressure { get; private set; } = 1;

        public void Follow(in Touch touch, float longestWay)
        {
            // Finished is still true here from FollowFingers, and leaving it so lets
            // ReportTapsAndHolds end this finger in the same Update.
            if (touch.Phase == TouchPhase.Ended)
            {
                return;
            }
            Finished = false;
            m_downTime += Time.Delta;
            // An invalid finger stays invalid, even back at its start, and its hold state is
            // frozen: if it was not held by then it never will be, otherwise it keeps Held and its
            // last pressure.
            if (Invalid)
            {
                return;
            }
            Invalid = Vector2.Distance(touch.Position, DownPoint) > longestWay;
            if (m_downTime > TapDeactivationTimeInSeconds)
            {
                (Held, Pressure) = (true, touch.Pressure);
            }
        }
    }
}
