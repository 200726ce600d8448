using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Exchanges width and height of the size for which a canvas was made while the window is taller than broad. What fits into both is as large there as elsewhere.</summary>
public sealed class TurnsWithWindow : Component
{
    public Bindable<bool> IsTall { get; } = new();

    protected override void Awake() => Turn();

    protected override void Update() => Turn();

    private void Turn()
    {
        bool isTall = Screen.Width < Screen.Height;
        if (IsTall != isTall)
        {
            IsTall.Value = isTall;
            Canvas canvas = GetComponent<Canvas>()!;
            canvas.ReferenceSize = new Vector2(canvas.ReferenceSize.Y, canvas.ReferenceSize.X);
        }
    }
}
