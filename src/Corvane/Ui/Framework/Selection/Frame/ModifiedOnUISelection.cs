namespace Corvane.Ui.Framework;

/// <summary>Changes one thing about the selection's frame on its way from the look of one control to that of the next.</summary>
public abstract class ModifiedOnUISelection : Component
{
    /// <summary>The frame appears with a look.</summary>
    public virtual void OnActivate(QXButtonHighlightCustomisations look) => OnHighlightUpdated(look, look, 1);

    public virtual void OnHighlightBegin(QXButtonHighlightCustomisations previous, QXButtonHighlightCustomisations current) { }

    /// <param name="previous">The look that it had.</param>
    /// <param name="current">The look that it gets.</param>
    /// <param name="lerpValue">The share of the way, from 0 to 1.</param>
    public abstract void OnHighlightUpdated(QXButtonHighlightCustomisations previous, QXButtonHighlightCustomisations current, float lerpValue);

    public virtual void OnHighlightEnd(QXButtonHighlightCustomisations previous, QXButtonHighlightCustomisations current) { }

    /// <summary>The frame goes.</summary>
    public virtual void OnDeactivate(QXButtonHighlightCustomisations look) { }
}
