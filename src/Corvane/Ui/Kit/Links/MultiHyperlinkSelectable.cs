using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>A text with links: the pointer finds them where they stand, keys step from one to the next before they lead on.</summary>
public sealed class MultiHyperlinkSelectable : QXSelectable, IPointerClickHandler, ISubmitHandler
{
    private readonly Colour m_defaultColour = Colour.Parse("#FF7D1F");
    private readonly Colour m_highlightedColour = Colour.Parse("#16C2CF");
    private readonly Colour m_usedColour = Colour.Parse("#A855F7");
    private readonly int m_firstSelectedLinkIndex;
    private readonly EngineEvent<string> m_onHyperlinkPress = new();
    private readonly HashSet<int> m_usedLinks = [];
    private readonly List<TextSpan> m_links = [];
    private string? m_readFrom;
    private int m_highlightedLinkIndex = -1;

    /// <summary>Comes with what the pressed link means.</summary>
    public EngineEvent<string> OnHyperlinkPress => m_onHyperlinkPress;

    private static bool IsLedByKeys => QXInputModule.Current.OrNull()?.DoesInputTypeRequireSelection(ControlMapping.LastInputType) == true;

    private Text Text => GetComponent<Text>()!;

    public void Action_PressHighlightedLink()
    {
        if (m_highlightedLinkIndex >= 0 && IsInteractable)
        {
            int pressed = m_highlightedLinkIndex;
            m_usedLinks.Add(pressed);
            Paint(pressed);
            m_onHyperlinkPress.Invoke(m_links[pressed].Link!);
        }
    }

    public void OnPointerClick(PointerEventData eventData)
    {
        Highlight(LinkUnder(eventData.Position));
        Action_PressHighlightedLink();
    }

    public void OnSubmit(BaseEventData eventData) => Action_PressHighlightedLink();

    public override void OnSelect(BaseEventData eventData)
    {
        base.OnSelect(eventData);
        ReadLinks();
        if (IsLedByKeys)
        {
            Highlight(Math.Min(m_firstSelectedLinkIndex, m_links.Count - 1));
        }
    }

    public override void OnDeselect(BaseEventData eventData)
    {
        base.OnDeselect(eventData);
        Highlight(-1);
    }

    /// <summary>Right and down lead to the next link, left and up to the one before; where one reads from the right, the sides are exchanged.</summary>
    public override void OnMove(AxisEventData eventData)
    {
        bool isMirrored = ((RectTransform)Transform).IsMirrored;
        bool isOnward = eventData.MoveDirection == MoveDirection.Down || eventData.MoveDirection == (isMirrored ? MoveDirection.Left : MoveDirection.Right);
        int next = m_highlightedLinkIndex + (isOnward ? 1 : -1);
        if (m_highlightedLinkIndex >= 0 && next >= 0 && next < m_links.Count)
        {
            Highlight(next);
        }
        else
        {
            base.OnMove(eventData);
        }
    }

    protected override void LateUpdate()
    {
        ReadLinks();
        if (!IsLedByKeys)
        {
            Highlight(LinkUnder(Engine.Input.MousePosition));
        }
    }

    /// <summary>Finds the links of a text that is new.</summary>
    private void ReadLinks()
    {
        if (ReferenceEquals(m_readFrom, Text.Content))
        {
            return;
        }
        m_readFrom = Text.Content;
        m_links.Clear();
        m_links.AddRange(Text.Links);
        m_usedLinks.Clear();
        m_highlightedLinkIndex = -1;
        for (int i = 0; i < m_links.Count; i++)
        {
            Paint(i);
        }
    }

    private int LinkUnder(Vector2 pixel)
    {
        Vector2 place = Text.RectTransform.FromScreen(pixel);
        return Text.Rect.Contains(place) && Text.LinkAt(place) is { } link ? m_links.FindIndex(span => span.Link == link) : -1;
    }

    private void Highlight(int index)
    {
        if (index != m_highlightedLinkIndex && index < m_links.Count)
        {
            int before = m_highlightedLinkIndex;
            m_highlightedLinkIndex = index;
            Paint(before);
            Paint(index);
        }
    }

    private void Paint(int index)
    {
        if (index >= 0)
        {
            Colour colour = index == m_highlightedLinkIndex ? m_highlightedColour : m_usedLinks.Contains(index) ? m_usedColour : m_defaultColour;
            Text.SetLetterColour(m_links[index].Start, m_links[index].End - m_links[index].Start, colour);
        }
    }
}
