namespace Corvane.Race.Presentation;

/// <summary>Lets an effect wear the colours of the racer that shows it.</summary>
public sealed class ParticleColorOverride : Component
{
    private readonly ParticleSystem[] m_primaryList = [];
    private readonly ParticleSystem[] m_secondaryList = [];
    private readonly ParticleSystem[] m_tertiaryList = [];
    private readonly ParticleSystem[] m_PFXList = [];
    private readonly MeshRenderer[] m_meshList = [];

    public void Apply(CharacterColors colours)
    {
        Paint(m_primaryList, colours.PrimaryColor);
        Paint(m_secondaryList, colours.SecondaryColor);
        Paint(m_tertiaryList, colours.TertiaryColor);
        Paint(m_PFXList, colours.PFXColor);
        foreach (MeshRenderer mesh in m_meshList)
        {
            mesh.OrNull()?.Material.SetColour("_FresnelColor", colours.PFXColor);
        }
    }

    private static void Paint(ParticleSystem[] systems, Colour colour)
    {
        foreach (ParticleSystem system in systems)
        {
            if (system != null)
            {
                system.StartColour = colour;
            }
        }
    }
}
