namespace Corvane.Ui.Framework;

/// <summary>With what the components beside it open their page.</summary>
public abstract class GuiPageParameterComponent : Component
{
    /// <summary>Made anew for each page.</summary>
    public abstract GuiPageParameters PageParameters { get; }

    internal static GuiPageParameters? On(Component opener) => opener.GetComponent<GuiPageParameterComponent>().OrNull()?.PageParameters;
}
