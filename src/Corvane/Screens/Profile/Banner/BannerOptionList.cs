using Corvane.Ui.Framework;

namespace Corvane.Screens.Profile;

/// <summary>Things to choose from. What keys go to or a finger presses is tried on at once, and taken by a further press.</summary>
public sealed class BannerOptionList : Component
{
    private readonly string m_entryTemplate = "";
    private readonly List<ViewPlayerProfileOptionSlot> m_entries = [];

    /// <summary>Comes with the place of what was chosen.</summary>
    public event Action<int>? OnChosen;

    /// <summary>Comes when that is pressed again, or by a key that has gone there.</summary>
    public event Action? OnSubmitted;

    public void Show(IReadOnlyList<ViewPlayerProfileOptionSlotParameters> options)
    {
        while (m_entries.Count < options.Count)
        {
            m_entries.Add(MakeEntry(m_entries.Count));
        }
        for (int i = 0; i < m_entries.Count; i++)
        {
            m_entries[i].SetActive(i < options.Count);
            if (i < options.Count)
            {
                m_entries[i].Refresh(options[i]);
            }
        }
    }

    public Selectable GetButton(int place) => m_entries[place].GetComponent<QXButton>()!;

    /// <summary>The button of what is tried on; null if the list does not hold that.</summary>
    public Selectable? FindChosen() => m_entries.Find(static entry => entry.SceneObject.ActiveSelf && entry.Chosen).OrNull()?.GetComponent<QXButton>();

    /// <summary>Keeps keys in the one row of this list, and leads them up to a given control: on their own they would try on what lies half hidden behind it.</summary>
    public void Chain(Selectable? above)
    {
        int count = m_entries.Count(static entry => entry.SceneObject.ActiveSelf);
        for (int i = 0; i < count; i++)
        {
            (Selectable button, Selectable? before, Selectable after) = (GetButton(i), i > 0 ? GetButton(i - 1) : null, GetButton(Math.Min(i + 1, count - 1)));
            (button.Left, button.Right) = ((RectTransform)Transform).IsMirrored ? (after, before) : (before, after);
            button.Up = above;
        }
    }

    private ViewPlayerProfileOptionSlot MakeEntry(int place)
    {
        SceneObject entry = Instantiate(Engine.Resources.Load<SceneObject>(m_entryTemplate)!, Transform);
        QXButton button = entry.GetComponent<QXButton>()!;
        button.OnClick.AddListener(() => Press(place));
        button.SetNavigationAction(() => Choose(place));
        return entry.GetComponent<ViewPlayerProfileOptionSlot>()!;
    }

    private void Press(int place)
    {
        if (m_entries[place].Chosen)
        {
            OnSubmitted?.Invoke();
        }
        else
        {
            Choose(place);
        }
    }

    /// <summary>What was chosen stays in sight, also where the list has to make room for another one.</summary>
    private void Choose(int place)
    {
        OnChosen?.Invoke(place);
        GetComponentInParent<ScrollRect>().OrNull()?.Reveal((RectTransform)m_entries[place].Transform, margin: 8);
    }
}
