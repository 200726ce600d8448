namespace Engine;

/// <summary>A component that stands under several names in content files, and has to know under which.</summary>
public interface INamedElement
{
    string ElementName { set; }
}
