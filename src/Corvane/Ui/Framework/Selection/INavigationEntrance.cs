namespace Corvane.Ui.Framework;

/// <summary>Holds several controls, and decides at which of them keys come in.</summary>
public interface INavigationEntrance
{
    /// <summary>Where keys go on that come from one control and would lead to another one in here.</summary>
    Selectable LeadIn(Selectable from, Selectable nearest);
}
