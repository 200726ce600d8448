using System.Globalization;

namespace Engine;

/// <summary>A text while somebody writes in it: what is selected, and what each key does. Places never lie within a letter.</summary>
public sealed class EditedText
{
    private string m_text = "";

    public string Text
    {
        get => m_text;
        set
        {
            m_text = value;
            Caret = Anchor = value.Length;
        }
    }

    /// <summary>Where the next letter goes.</summary>
    public int Caret { get; private set; }

    /// <summary>The other end of the selection; the caret's own place when nothing is selected.</summary>
    public int Anchor { get; private set; }

    /// <summary>The most characters that the text may have; 0 for any number.</summary>
    public int MaxLength { get; set; }

    /// <summary>Says which characters may be written.</summary>
    public Func<char, bool> Accepts { get; set; } = letter => !char.IsControl(letter);

    public int SelectionStart => Math.Min(Caret, Anchor);

    public int SelectionEnd => Math.Max(Caret, Anchor);

    public string Selected => m_text[SelectionStart..SelectionEnd];

    /// <summary>Writes in the place of what is selected, as much as fits and is allowed.</summary>
    public void Write(string text)
    {
        RemoveSelection();
        string allowed = new([.. text.Where(Accepts)]);
        int room = MaxLength > 0 ? Math.Max(0, MaxLength - m_text.Length) : allowed.Length;
        while (allowed.Length > room)
        {
            allowed = allowed[..StringInfo.ParseCombiningCharacters(allowed)[^1]];
        }
        m_text = m_text.Insert(Caret, allowed);
        Caret = Anchor = Caret + allowed.Length;
    }

    /// <summary>Removes the selection, or the letter or word on one side of the caret.</summary>
    public void Delete(bool forwards, bool word)
    {
        if (Caret == Anchor)
        {
            Move(forwards ? 1 : -1, word, select: true);
        }
        RemoveSelection();
    }

    /// <summary>Moves the caret by a letter or a word. Without selecting, a selection ends at its own side.</summary>
    public void Move(int direction, bool word, bool select)
    {
        if (!select && Caret != Anchor && !word)
        {
            MoveTo(direction < 0 ? SelectionStart : SelectionEnd, select: false);
            return;
        }
        int place = Step(Caret, direction);
        while (word && place > 0 && place < m_text.Length && !(char.IsWhiteSpace(m_text[place - 1]) && !char.IsWhiteSpace(m_text[place])))
        {
            place = Step(place, direction);
        }
        MoveTo(place, select);
    }

    public void MoveTo(int place, bool select)
    {
        Caret = Math.Clamp(place, 0, m_text.Length);
        Anchor = select ? Anchor : Caret;
    }

    public void SelectAll() => (Anchor, Caret) = (0, m_text.Length);

    private int Step(int place, int direction)
    {
        int[] letters = StringInfo.ParseCombiningCharacters(m_text);
        return direction > 0 ? letters.Append(m_text.Length).FirstOrDefault(start => start > place, m_text.Length) : letters.LastOrDefault(start => start < place, 0);
    }

    private void RemoveSelection()
    {
        int start = SelectionStart;
        m_text = m_text.Remove(start, SelectionEnd - start);
        Caret = Anchor = start;
    }
}
