namespace Corvane.Screens.Garage;

/// <summary>The thing whose picture is moved.</summary>
public sealed class ViewTransformOffsetParameters<T>(T identifier) : ViewParameters
{
    public T Identifier => identifier;
}
