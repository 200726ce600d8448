namespace Corvane.Ui.Kit;

/// <summary>Gives parts of a page another look for a while, such as that of something locked, and their own one back.</summary>
public abstract class LookSwapper : Component
{
    public bool IsSwapped
    {
        get;
        set
        {
            if (value != field)
            {
                field = value;
                Show(value);
            }
        }
    }

    protected abstract void Show(bool isSwapped);
}
