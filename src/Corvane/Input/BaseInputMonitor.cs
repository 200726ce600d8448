using Corvane.Input.Glyphs;
using Corvane.Input.Mapping;
using Corvane.Input.Sources;

namespace Corvane.Input;

/// <summary>Reads devices once a frame and passes what they do to the hub.</summary>
public abstract class BaseInputMonitor : SingleDataAsset
{
    public abstract void Initialise(BaseControllerProvider? controllerProvider, ControlMap controlMap, GlyphLookupSystem glyphs);

    public abstract void Shutdown();

    /// <summary>Reads the devices for this frame.</summary>
    public abstract void Update();

    public abstract void ApplicationFocus(bool focused);
}
