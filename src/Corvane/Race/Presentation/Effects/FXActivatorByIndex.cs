namespace Corvane.Race.Presentation;

/// <summary>Shows one of its objects, as the effect is told when it plays; without a word none.</summary>
public sealed class FXActivatorByIndex : FXCore
{
    private readonly SceneObject?[] m_objects = [];
    private readonly bool m_deactivateAllOnStop = true;

    public override Type ParamsType => typeof(FXActivatorByIndexParams);

    public override bool OnStart(float time, IFXCoreParams? parameters)
    {
        bool started = base.OnStart(time, parameters);
        if (started)
        {
            Show((parameters as FXActivatorByIndexParams)?.Index ?? -1);
        }
        return started;
    }

    public override bool OnStop(float time)
    {
        bool stopped = base.OnStop(time);
        if (stopped && m_deactivateAllOnStop)
        {
            Show(-1);
        }
        return stopped;
    }

    private void Show(int index)
    {
        for (int i = 0; i < m_objects.Length; i++)
        {
            m_objects[i].OrNull()?.SetActive(i == index);
        }
    }
}
