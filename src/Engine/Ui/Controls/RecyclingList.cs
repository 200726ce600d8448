namespace Engine;

/// <summary>
/// A row or column of any length, of which only what is seen exists: objects that leave the window show the entries that enter it.
/// It can go round without an end, and come to rest with an entry in its middle. The scroll view beside it moves it, which comes first in each frame.
/// </summary>
[ExecutionOrder(1)]
public abstract class RecyclingList<TItem, THolder> : Component
    where THolder : ItemHolder
{
    private const float SnapSpeed = 400;
    private const float SnapSeconds = 0.25f;

    /// <summary>How far from the window what is selected still draws the list after it.</summary>
    private const int KeptSlots = 8;

    private readonly List<THolder> m_shown = [];
    private readonly List<THolder> m_spare = [];

    /// <summary>The player has moved the list, and it has not come to rest since.</summary>
    private bool m_isLetGo;

    /// <summary>What moves the list; the one on the same object unless another one is given.</summary>
    public ScrollRect ScrollRect
    {
        get => field.OrNull() ?? (field = GetComponent<ScrollRect>()!);
        set;
    } = null!;

    public IReadOnlyList<TItem> Items { get; private set; } = [];

    /// <summary>How long each entry is, in the direction of the list.</summary>
    public float ItemSize { get; set; } = 100;

    public float Spacing { get; set; }

    /// <summary>Free room before the first entry and behind the last one; a list that snaps or goes round has what it needs instead.</summary>
    public Vector2 Padding { get; set; }

    /// <summary>Lets the first entry follow the last one, if there are more than the window shows.</summary>
    public bool Loops { get; set; }

    /// <summary>Lets the list come to rest only with an entry in the middle; the first and the last one reach it too.</summary>
    public bool Snaps { get; set; }

    /// <summary>Comes when the list was let go and rests with the entry that is in the <see cref="Middle"/>, or moves there.</summary>
    public EngineEvent SnappingStarted { get; } = new();

    /// <summary>What shows the entry nearest to the middle of the window.</summary>
    public THolder? Middle => Items.Count == 0 ? null : m_shown.Find(holder => holder.Slot == MiddleSlot);

    /// <summary>What holds the objects.</summary>
    protected RectTransform Content => ScrollRect.Content;

    private int Axis => ScrollRect.Horizontal ? 0 : 1;

    private float Window => ScrollRect.Viewport.Rect.Size[Axis];

    private float Pitch => Math.Max(1, ItemSize + Spacing);

    private bool IsRound => Loops && Items.Count * Pitch >= Window + Pitch;

    private float Room => IsRound ? 0 : Snaps ? Math.Max(0, (Window - ItemSize) / 2) : Padding.X;

    private float RoomBehind => IsRound || Snaps ? Room : Padding.Y;

    private float Length => Math.Max(0, Room + RoomBehind + (Items.Count * Pitch) - (IsRound ? 0 : Spacing));

    /// <summary>How far the window's start is from that of the content.</summary>
    private float Position
    {
        get => ScrollRect is { Horizontal: true, IsMirrored: false } ? -ScrollRect.Place.X : ScrollRect.Place[Axis] + Content.Rect.Size[Axis] - Window;
        set => ScrollRect.Place += AlongList(value - Position);
    }

    private int MiddleSlot
    {
        get
        {
            int slot = (int)MathF.Round((Position + ((Window - ItemSize) / 2) - Room) / Pitch);
            return IsRound ? slot : Math.Clamp(slot, 0, Items.Count - 1);
        }
    }

    /// <summary>Shows other entries. The list stays where it is, as far as they reach.</summary>
    public void Reset(IReadOnlyList<TItem> items)
    {
        Items = items;
        Fit();
        m_spare.AddRange(m_shown);
        m_shown.Clear();
        Fill();
    }

    /// <summary>Brings an entry to a place of the window at once; both are shares, 0.5 and 0.5 are middle on middle.</summary>
    public void ScrollTo(int index, float inWindow = 0, float inItem = 0)
    {
        ScrollRect.StopMovement();
        Position = PositionFor(index, inWindow, inItem);
        Fill();
    }

    /// <summary>Moves an entry to a place of the window.</summary>
    /// <param name="index">The entry.</param>
    /// <param name="seconds">How long it takes.</param>
    /// <param name="inWindow">The place in the window, as a share of it.</param>
    /// <param name="inItem">The point of the entry that comes there, as a share of it.</param>
    /// <param name="onProgress">Hears the share of the way after each step.</param>
    /// <param name="onDone">Comes when the entry has arrived; not when the player takes hold of the list before.</param>
    /// <param name="replaces">Whether a move under way gives place to this one.</param>
    /// <returns>Whether the list moves as asked.</returns>
    public bool SmoothScrollTo(int index, float seconds, float inWindow = 0, float inItem = 0, Action<float>? onProgress = null, Action? onDone = null, bool replaces = true)
    {
        if (ScrollRect.IsMoving && !replaces)
        {
            return false;
        }
        Vector2 from = ScrollRect.Place;
        ScrollRect.Move(new ScrollMove(from, from + AlongList(PositionFor(index, inWindow, inItem) - Position), seconds) { OnProgress = onProgress, OnDone = onDone });
        return true;
    }

    /// <summary>What shows an entry, or null if it is out of sight.</summary>
    public THolder? GetHolderIfVisible(int index) => m_shown.Find(holder => holder.ItemIndex == index && IsSeen(holder.Slot));

    /// <summary>How far an entry lies out of the window, in entries: below 0 before it, above 0 behind it, 0 if all of it is seen.</summary>
    public float GetSignedVisibility(int index)
    {
        float start = Room + (index * Pitch) - Position;
        start -= IsRound ? MathF.Round((start + ((ItemSize - Window) / 2)) / Length) * Length : 0;         // the nearer way round
        return (Math.Min(0, start) + Math.Max(0, start + ItemSize - Window)) / Pitch;
    }

    /// <summary>Lets all objects show their entries anew.</summary>
    public void ForceUpdateVisibleItems() => m_shown.ForEach(UpdateHolder);

    /// <summary>Destroys all objects, for instance because they come from another template now.</summary>
    public void ClearItems()
    {
        m_spare.AddRange(m_shown);
        m_shown.Clear();
        foreach (THolder holder in m_spare)
        {
            BeforeDestroyHolder(holder);
            Destroy(holder.Root.SceneObject);
        }
        m_spare.Clear();
    }

    /// <summary>Makes the objects for an entry, under the content.</summary>
    protected abstract THolder CreateHolder(int itemIndex);

    /// <summary>Lets objects show the entry of their index.</summary>
    protected abstract void UpdateHolder(THolder holder);

    protected virtual void BeforeDestroyHolder(THolder holder) { }

    protected internal override void LateUpdate()
    {
        Fit();
        if (IsRound && MathF.Floor(Position / Length) is not 0 and var turns)
        {
            Turn((int)turns);
        }
        Fill();
        m_isLetGo |= ScrollRect.IsDragging;
        if (Snaps && Items.Count > 0 && !ScrollRect.IsDragging && !ScrollRect.IsGliding(SnapSpeed))
        {
            Snap();
        }
    }

    protected internal override void OnDestroy() => ClearItems();

    private Vector2 AlongList(float way) => ScrollRect.Horizontal ? new Vector2(ScrollRect.IsMirrored ? way : -way, 0) : new Vector2(0, way);

    private void Fit()
    {
        ScrollRect.MovementType = IsRound ? MovementType.Unrestricted : MovementType.Elastic;
        Vector2 size = Content.Rect.Size;
        if (size[Axis] != Length)
        {
            size[Axis] = Length;
            Content.SetSize(size);
        }
    }

    /// <summary>Goes back by whole rounds, which nobody sees, so that numbers stay small.</summary>
    private void Turn(int turns)
    {
        float way = turns * Length;
        ScrollRect.ShiftContent(AlongList(-way));
        foreach (THolder holder in m_shown)
        {
            holder.Slot -= turns * Items.Count;
            PlaceHolder(holder);
        }
    }

    private void Snap()
    {
        bool isBeside = Math.Abs(PositionFor(MiddleSlot, 0.5f, 0.5f) - Position) > 0.5f;
        if (isBeside)
        {
            SmoothScrollTo(MiddleSlot, SnapSeconds, 0.5f, 0.5f);
        }
        if (isBeside || m_isLetGo)
        {
            m_isLetGo = false;
            SnappingStarted.Invoke();
        }
    }

    private float PositionFor(int index, float inWindow, float inItem)
    {
        float position = (index == 0 && !Snaps ? 0 : Room + (index * Pitch)) + (inItem * ItemSize) - (inWindow * Window);
        return IsRound
            ? position + (MathF.Round((Position - position) / Length) * Length)         // the shorter way round
            : Math.Clamp(position, 0, Math.Max(0, Length - Window));
    }

    private bool IsSeen(int slot) => Room + (slot * Pitch) < Position + Window && Room + (slot * Pitch) + ItemSize > Position;

    /// <summary>
    /// Gives every entry in the window an object, and one more on each side, to which keys can lead. Held keys are quicker than the list:
    /// what is selected is kept with its neighbours until the window has come there.
    /// </summary>
    private void Fill()
    {
        int first = (int)MathF.Floor((Position - Room) / Pitch) - 1, last = (int)MathF.Ceiling((Position + Window - Room) / Pitch);
        if (m_shown.Find(HoldsSelection) is { } selected && selected.Slot >= first - KeptSlots && selected.Slot <= last + KeptSlots)
        {
            (first, last) = (Math.Min(first, selected.Slot - 1), Math.Max(last, selected.Slot + 1));
        }
        if (!IsRound)
        {
            (first, last) = (Math.Max(first, 0), Math.Min(last, Items.Count - 1));
        }
        for (int i = m_shown.Count - 1; i >= 0; i--)
        {
            if ((m_shown[i].Slot < first || m_shown[i].Slot > last) && !HoldsSelection(m_shown[i]))
            {
                m_spare.Add(m_shown[i]);
                m_shown.RemoveAt(i);
            }
        }
        for (int slot = first; slot <= last; slot++)
        {
            if (!IsShown(slot))
            {
                Show(slot);
            }
        }
        m_spare.ForEach(static holder => holder.Root.SceneObject.SetActive(false));
    }

    /// <summary>In each frame, so without a delegate that would be made for each slot.</summary>
    private bool IsShown(int slot)
    {
        foreach (THolder holder in m_shown)
        {
            if (holder.Slot == slot)
            {
                return true;
            }
        }
        return false;
    }

    private void Show(int slot)
    {
        int index = ((slot % Items.Count) + Items.Count) % Items.Count;
        THolder holder;
        if (m_spare.Count > 0)
        {
            holder = m_spare[^1];
            m_spare.RemoveAt(m_spare.Count - 1);
        }
        else
        {
            holder = CreateHolder(index);
        }
        (holder.Slot, holder.ItemIndex) = (slot, index);
        m_shown.Add(holder);
        PlaceHolder(holder);
        holder.Root.SceneObject.SetActive(true);
        UpdateHolder(holder);
    }

    private void PlaceHolder(THolder holder) => LayoutGroup.Place(holder.Root, Axis, Room + (holder.Slot * Pitch), ItemSize);

    private static bool HoldsSelection(THolder holder) =>
        EventSystem.Current?.SelectedObject is { } selected && IsAlive(selected) && selected.Transform.IsChildOf(holder.Root);
}
