using System.Collections;
using Corvane.Input.Navigation;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>
/// Cards side by side, of which the one in the middle is chosen and may be larger than the others. They follow the finger, the wheel and the selection,
/// and come to rest with a card in the middle.
/// </summary>
public sealed class CardShelf : Component, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler, IScrollUpHandler, IScrollDownHandler
{
    /// <summary>How far a card that is let go would fly on.</summary>
    private const float SecondsOfFlight = 0.15f;

    private readonly Vector2 m_chosenSize = new(400);
    private readonly Vector2 m_otherSize = new(400);
    private readonly float m_gap = 24;

    /// <summary>How much higher each card is than the one on its left.</summary>
    private readonly float m_rise;

    /// <summary>The first card stands behind the last one, so that the shelf has no ends.</summary>
    private readonly bool m_isRing;
    private readonly float m_moveSeconds = 0.25f;
    private readonly HorizontalNavBar? m_pips;
    private readonly EngineEvent m_onChosen = new();
    private readonly List<ShelfCard> m_cards = [];

    /// <summary>Which place is in the middle, and which is to come there. In a ring they count on beyond the last card and below the first.</summary>
    private float m_position;
    private int m_goal;
    private float m_speed;
    private float m_wheel;
    private bool m_isDragging;
    private Routine? m_move;

    /// <summary>Comes with every other card that is chosen.</summary>
    public EngineEvent OnChosen => m_onChosen;

    public IReadOnlyList<ShelfCard> Cards => m_cards;

    /// <summary>The card in the middle, or on its way there; null on an empty shelf.</summary>
    public ShelfCard? Chosen { get; private set; }

    /// <summary>How often the same cards stand on the shelf, one round after the other; only one round has pips.</summary>
    public int Rounds { get; set; } = 1;

    /// <summary>Units between the middles of the chosen card and the next one.</summary>
    private float Step => ((m_chosenSize.X + m_otherSize.X) / 2) + m_gap;

    /// <summary>Takes all cards away.</summary>
    public void Clear()
    {
        StopRoutine(m_move);
        m_cards.ForEach(static card => Destroy(card.SceneObject));
        m_cards.Clear();
        Chosen = null;
        m_pips.OrNull()?.SetCount(0);
    }

    /// <summary>Puts a copy of a card behind the others. The shelf shows it once a card is chosen.</summary>
    public ShelfCard Add(string template)
    {
        ShelfCard card = Instantiate(Engine.Resources.Load<SceneObject>(template)!, Transform).GetComponent<ShelfCard>()!;
        card.Join(this);
        m_cards.Add(card);
        return card;
    }

    /// <summary>Brings a card to the middle.</summary>
    public void Choose(ShelfCard? card, bool instant = false)
    {
        int place = card == null ? -1 : m_cards.IndexOf(card);
        if (place < 0)
        {
            return;
        }
        bool isOther = card != Chosen;
        Chosen = card;
        if (m_pips.OrNull() is { } pips)
        {
            pips.SetCount(m_cards.Count / Rounds);
            pips.SetNavBarSelection(place % (m_cards.Count / Rounds));
        }
        m_cards.ForEach(one => one.IsChosen.Value = one == card);
        StopRoutine(m_move);
        m_goal += (int)WayTo(place, m_goal);
        if (instant || !SceneObject.ActiveInHierarchy)
        {
            m_position = m_goal;
            Arrange();
        }
        else
        {
            m_move = StartRoutine(MoveTo(place));
        }
        card!.TakeSelection(m_cards);
        if (isOther)
        {
            m_onChosen.Invoke();
        }
    }

    /// <summary>Chooses a card so many places further on; after the last one comes the first.</summary>
    public void Action_Turn(int places)
    {
        if (Chosen != null && CanvasGroup.Allows(SceneObject, static group => group.Interactable))
        {
            Choose(m_cards[(m_cards.IndexOf(Chosen) + places + m_cards.Count) % m_cards.Count]);
        }
    }

    public void OnScrollUp(ScrollEventData eventData) => Action_Turn(-1);

    public void OnScrollDown(ScrollEventData eventData) => Action_Turn(1);

    public void OnScroll(PointerEventData eventData)
    {
        m_wheel += eventData.ScrollDelta.X - eventData.ScrollDelta.Y;
        if (Math.Abs(m_wheel) >= 1 && Chosen != null)
        {
            ChooseAt(m_goal + Math.Sign(m_wheel));
            m_wheel = 0;
        }
    }

    public void OnBeginDrag(PointerEventData eventData)
    {
        StopRoutine(m_move);
        (m_isDragging, m_speed) = (m_cards.Count > (m_isRing ? 1 : 0), 0);
    }

    public void OnDrag(PointerEventData eventData)
    {
        if (!m_isDragging)
        {
            return;
        }
        var place = (RectTransform)Transform;
        float way = -eventData.Delta.X / place.PixelsPerUnit / Step * (place.IsMirrored ? -1 : 1);
        bool isBeyond = !m_isRing && (m_position < 0 || m_position > m_cards.Count - 1);
        m_position += isBeyond ? way / 3 : way;
        m_speed = float.Lerp(m_speed, way / Math.Max(Time.UnscaledDelta, 0.001f), 0.4f);
        Arrange();
    }

    public void OnEndDrag(PointerEventData eventData)
    {
        if (m_isDragging)
        {
            m_isDragging = false;
            ChooseAt((int)MathF.Round(m_position + (m_speed * SecondsOfFlight)));
        }
    }

    protected override void Awake() => m_pips.OrNull()?.OnPressed += place => Choose(m_cards.ElementAtOrDefault(place));

    /// <summary>A shelf that comes back stands still.</summary>
    protected override void OnEnable()
    {
        m_isDragging = false;
        Choose(Chosen, instant: true);
    }

    /// <summary>A wider window has room for more cards.</summary>
    protected override void OnResized() => Arrange();

    /// <summary>Chooses the card at a place that may lie beyond the first or the last one.</summary>
    private void ChooseAt(int place)
    {
        m_goal = place;
        Choose(m_cards[m_isRing ? ((place % m_cards.Count) + m_cards.Count) % m_cards.Count : Math.Clamp(place, 0, m_cards.Count - 1)]);
    }

    /// <summary>How many places a card stands to the right of a position; in a ring the shorter way round.</summary>
    private float WayTo(int place, float from) => m_isRing ? MathF.IEEERemainder(place - from, m_cards.Count) : place - from;

    private IEnumerator MoveTo(int place)
    {
        float from = m_position;
        yield return CurveSteps.Glide(m_moveSeconds, share =>
        {
            m_position = float.Lerp(from, m_goal, EaseUtilities.OutCubic(share));
            Arrange();
        });

        // a card that comes from far away was not there to be selected before
        m_cards[place].TakeSelection(m_cards);
    }

    /// <summary>What would stand beyond the shelf's ends fades away, and so does the card that is about to change sides in a ring.</summary>
    private void Arrange()
    {
        float end = ((RectTransform)Transform).Rect.Width / 2;
        for (int i = 0; i < m_cards.Count; i++)
        {
            float distance = WayTo(i, m_position), near = Math.Min(Math.Abs(distance), 1);
            float x = Math.Sign(distance) * ((near * Step) + ((Math.Abs(distance) - near) * (m_otherSize.X + m_gap)));
            Vector2 size = Vector2.Lerp(m_chosenSize, m_otherSize, near) + new Vector2(0, m_rise * distance);
            float withinEnds = 1 - ((Math.Abs(x) + (size.X / 2) - end) / (size.X / 2)), beforeChange = m_isRing ? m_cards.Count - (2 * Math.Abs(distance)) : 1;
            m_cards[i].Place(x, size, distance, opacity: Maths.Clamp01(Math.Min(withinEnds, beforeChange)));
        }
    }
}
