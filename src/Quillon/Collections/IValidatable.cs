namespace Quillon.Collections;

/// <summary>Something that can check itself.</summary>
public interface IValidatable
{
    void Validate();
}
