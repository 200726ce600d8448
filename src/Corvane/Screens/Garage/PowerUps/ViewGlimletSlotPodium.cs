namespace Corvane.Screens.Garage;

/// <summary>What lies around a place for power-ups, in the colour of the highest rarity that it takes. It carries a cap.</summary>
public sealed class ViewGlimletSlotPodium : Component
{
    private readonly Transform m_capRoot = null!;

    public Bindable<Colour> Colour { get; } = new();

    public Transform CapRoot => m_capRoot;
}
