/*
 * Gives implementers default Android manifest paths, which they may override.
 */
namespace Quillon;

public interface IManifestFileConfig
{
    string DefaultManifestPath => "/NativeAndroid~/AndroidManifest.xml";

    string DefaultManifestTemplatePath => "/NativeAndroid~/TemplateAndroidManifest.xml";
}
