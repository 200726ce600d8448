using Corvane.Input.Mapping;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Shows one of several parts of a page. The name of the open part cannot be pressed, which makes it look chosen.</summary>
public sealed class TabView : Component
{
    /// <summary>The buttons on the object itself, unless others are given; those open their parts by themselves.</summary>
    private QXButton[] m_headers = [];
    private readonly SceneObject[] m_contents = [];
    private readonly EngineEvent<int> m_onSelected = new();

    /// <summary>Keys lead from the last part to the first, and back.</summary>
    private readonly bool m_goesRound = true;

    public int Selected { get; private set; }

    /// <summary>Asked when the player turns from the open part to another one. It goes on by what it is handed: at once, later or never.</summary>
    public Action<Action>? TryExit { get; set; }

    public int Count => m_contents.Length;

    public void Select(int index)
    {
        int before = Selected;
        Selected = index;
        for (int i = 0; i < m_contents.Length; i++)
        {
            m_headers[i].Interactable = i != index;
            m_contents[i].SetActive(i == index);
        }
        TellPages(before, index);
        m_onSelected.Invoke(index);
    }

    protected override void Awake()
    {
        if (m_headers.Length == 0)
        {
            m_headers = [.. Transform.Children.Select(child => child.SceneObject.GetComponent<QXButton>()).OfType<QXButton>()];
            for (int i = 0; i < m_headers.Length; i++)
            {
                int index = i;
                m_headers[i].OnClick.AddListener(() => Leave(() => Select(index)));
            }
        }
    }

    protected override void OnEnable()
    {
        ControlMapping.Subscribe(GameInput.TabNext, OnNext, InputTrigger.Down);
        ControlMapping.Subscribe(GameInput.TabPrevious, OnPrevious, InputTrigger.Down);
        int last = Selected;                                                // the way back to a page leads to where the player has left it
        Selected = -1;
        Select(IsOffered(m_headers[last]) ? last : Math.Max(0, Array.FindIndex(m_headers, IsOffered)));
    }

    protected override void OnDisable()
    {
        ControlMapping.Unsubscribe(GameInput.TabNext, OnNext);
        ControlMapping.Unsubscribe(GameInput.TabPrevious, OnPrevious);
    }

    private void TellPages(int before, int now)
    {
        if (before == now)
        {
            m_contents[now].GetComponent<TabPage>()?.OnReset();
            return;
        }
        if (before >= 0)
        {
            m_contents[before].GetComponent<TabPage>()?.OnHide();
        }
        m_contents[now].GetComponent<TabPage>()?.OnShow();
    }

    private void OnNext(float value) => Turn(1);

    private void OnPrevious(float value) => Turn(-1);

    /// <summary>Keys do no more than the buttons could: nothing under a dialog.</summary>
    private void Turn(int way)
    {
        if (!m_headers[Selected].GroupsAllowInteraction)
        {
            return;
        }
        int next = Selected;
        do
        {
            if (!m_goesRound && next == (way > 0 ? Count - 1 : 0))
            {
                return;
            }
            next = (next + Count + way) % Count;
        }
        while (next != Selected && !IsOffered(m_headers[next]));
        Leave(() =>
        {
            Select(next);
            QXSelectableController.Instance.OrNull()?.GoOnIn(m_contents[next].Transform);
        });
    }

    private void Leave(Action leadOn)
    {
        if (TryExit is { } ask)
        {
            ask(leadOn);
        }
        else
        {
            leadOn();
        }
    }

    /// <summary>A part whose name is hidden cannot be turned to.</summary>
    private static bool IsOffered(QXButton header) => header.SceneObject.ActiveSelf;
}
