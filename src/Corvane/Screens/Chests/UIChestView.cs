using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>A place for a box on the screen, as those see it who let a box fly there.</summary>
public interface UIChestView
{
    ChestOrigin ChestSlotToTrack { get; }

    /// <summary>No box stands there.</summary>
    bool IsEmpty { get; }

    void SetUp(ChestOrigin origin);

    /// <summary>Looks at the box again.</summary>
    void UpdateValues();

    /// <summary>Shows the place as free while its box is still on the way.</summary>
    void MarkAsHidden(bool hidden);

    /// <summary>The box has arrived.</summary>
    void OnDockCompleted();

    Transform GetTransform();
}
