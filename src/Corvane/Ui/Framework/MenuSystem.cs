using Corvane.Input;
using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Shows one page of the menus at a time and leads back to the one before.</summary>
public sealed class MenuSystem : ComponentSingleton<MenuSystem>
{
    private readonly Stack<GuiPage> m_open = [];
    private GuiPage[] m_pages = [];
    private string m_firstPage = "";

    /// <summary>The page on which the menus open next.</summary>
    public static string? OpenOn { get; set; }

    public GuiPage? CurrentPage => m_open.Count > 0 ? m_open.Peek() : null;

    /// <summary>Opens a page over the current one.</summary>
    public void MoveToPage(string identifier)
    {
        GuiPage page = Array.Find(m_pages, page => page.Identifier == identifier).OrNull() ?? throw new ArgumentException($"There is no page '{identifier}'", nameof(identifier));
        CurrentPage.OrNull()?.Hide();
        m_open.Push(page);
        page.Show();
    }

    /// <summary>Leaves the current page for the one before; the first one stays.</summary>
    public void ClosePage()
    {
        if (m_open.Count > 1)
        {
            m_open.Pop().Hide();
            m_open.Peek().Show();
        }
    }

    protected override void Start()
    {
        MoveToPage(m_firstPage);
        if (OpenOn is { } page && page != m_firstPage)
        {
            MoveToPage(page);
        }
        OpenOn = null;
        ControlMapping.Subscribe(GameInput.Back, OnBack, InputTrigger.Down);
    }

    protected override void OnDestroy()
    {
        ControlMapping.Unsubscribe(GameInput.Back, OnBack);
        base.OnDestroy();
    }

    private void OnBack(float value) => ClosePage();
}
