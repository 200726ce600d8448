namespace Quillon;

/// <summary>Is called at even intervals.</summary>
public interface IUpdateSubscriber
{
    void OnUpdate(float delta);
}
