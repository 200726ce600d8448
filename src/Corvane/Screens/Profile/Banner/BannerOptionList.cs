using Corvane.Ui.Framework;

namespace Corvane.Screens.Profile;

/// <summary>A row of things to choose from. What keys go to or a finger presses is chosen at once.</summary>
public sealed class BannerOptionList : Component
{
    private readonly string m_entryTemplate = "";
    private readonly List<ViewPlayerProfileOptionSlot> m_entries = [];

    /// <summary>Comes with the place of what was chosen.</summary>
    public event Action<int>? OnChosen;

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

    private ViewPlayerProfileOptionSlot MakeEntry(int place)
    {
        SceneObject entry = Instantiate(Engine.Resources.Load<SceneObject>(m_entryTemplate)!, Transform);
        QXButton button = entry.GetComponent<QXButton>()!;
        button.OnClick.AddListener(() => OnChosen?.Invoke(place));
        button.SetNavigationAction(() => OnChosen?.Invoke(place));
        return entry.GetComponent<ViewPlayerProfileOptionSlot>()!;
    }
}
