namespace Engine;

/// <summary>What can be changed about a surface.</summary>
internal enum SurfaceValue { Colour, Opacity, GlowColour, GlowPower, FresnelColour, Highlight, TextureScale, TextureOffset }
