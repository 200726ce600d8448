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
    private readonly Colour m_usedHighlightedColour = Colour.Parse("#C98BFF");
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

    /// <summary>Leads to the nearest link on the line, or on a line above or below; beyond the last one it leads on.</summary>
    public override void OnMove(AxisEventData eventData)
    {
        if (m_highlightedLinkIndex >= 0 && FindLink(eventData.MoveDirection) is >= 0 and int next)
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

    /// <summary>The link in a direction, or -1. Where one reads from the right, the next one on a line is to the left.</summary>
    private int FindLink(MoveDirection direction)
    {
        bool isMirrored = ((RectTransform)Transform).IsMirrored;
        int line = LineOf(m_highlightedLinkIndex), onward = m_highlightedLinkIndex + 1, back = m_highlightedLinkIndex - 1;
        return direction switch
        {
            MoveDirection.Up => m_links.FindLastIndex(link => Text.LineOf(link.Start) < line),
            MoveDirection.Down => m_links.FindIndex(link => Text.LineOf(link.Start) > line),
            _ when direction == MoveDirection.Left == isMirrored => onward < m_links.Count && LineOf(onward) == line ? onward : -1,
            _ => back >= 0 && LineOf(back) == line ? back : -1,
        };
    }

    private int LineOf(int link) => Text.LineOf(m_links[link].Start);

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
            Colour colour = (index == m_highlightedLinkIndex, m_usedLinks.Contains(index)) switch
            {
                (true, true) => m_usedHighlightedColour,
                (true, false) => m_highlightedColour,
                (false, true) => m_usedColour,
                _ => m_defaultColour,
            };
            Text.SetLetterColour(m_links[index].Start, m_links[index].End - m_links[index].Start, colour);
        }
    }
}
