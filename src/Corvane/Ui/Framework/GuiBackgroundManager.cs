namespace Corvane.Ui.Framework;

/// <summary>Shows what lies behind the pages of the menus, or lets the world be seen.</summary>
public sealed class GuiBackgroundManager : ComponentSingleton<GuiBackgroundManager>
{
    private readonly Canvas? m_defaultBackground;
    private readonly Canvas? m_darkBackground;

    public enum Active { None, Default, Dark, NoChange }

    public void SetBackgroundActive(Active active)
    {
        if (active != Active.NoChange)
        {
            Switch(m_defaultBackground, active == Active.Default);
            Switch(m_darkBackground, active == Active.Dark);
        }
    }

    private static void Switch(Canvas? background, bool shown) => background.OrNull()?.SceneObject.SetActive(shown);
}
