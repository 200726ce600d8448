/*
 * Switches each listed object on or off at every evaluation, by the flag for the current
 * orientation; anything but portrait counts as landscape.
 */
using Corvane.Platform;

namespace Corvane.Ui.Kit;

/// <summary>Shows things only while the screen is held one way.</summary>
public sealed class QXOrientationSpecificEnabler : OrientationSpecific
{
    private readonly OrientationSpecificSceneObjectEnabledStatus[] m_objectsToControl = [];

    protected override void Evaluate(ScreenManager screen)
    {
        bool isUpright = screen.Orientation == UIOrientation.Portrait;
        foreach (OrientationSpecificSceneObjectEnabledStatus status in m_objectsToControl)
        {
            // Entries without an object are skipped. If two entries name the same object, the
            // later one decides.
            status.ObjectToControl.OrNull()?.SetActive(isUpright ? status.EnabledInPortrait : status.EnabledInLandscape);
        }
    }

    public sealed class OrientationSpecificSceneObjectEnabledStatus
    {
        public SceneObject? ObjectToControl { get; private set; }

        public bool EnabledInPortrait { get; private set; }

        public bool EnabledInLandscape { get; private set; }
    }
}
