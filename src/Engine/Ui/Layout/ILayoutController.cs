namespace Engine;

/// <summary>Sizes or places rectangles when something in them has changed.</summary>
public interface ILayoutController
{
    /// <summary>Comes for the width first, then for the height; from the outside inwards.</summary>
    void Arrange(int axis);
}
