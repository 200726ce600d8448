namespace Quillon;

// How the game would be built for phones and for one desktop system: settings for build tools. Nothing in the game reads these.

public interface IGradleFileConfig
{
    string DefaultGradlePath => "/NativeAndroid~/build.gradle";

    string DefaultGradleTemplatePath => "/NativeAndroid~/build.2020gradle";
}
