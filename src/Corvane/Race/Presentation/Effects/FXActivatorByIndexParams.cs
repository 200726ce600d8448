namespace Corvane.Race.Presentation;

/// <summary>Which of several looks an effect has.</summary>
public sealed record FXActivatorByIndexParams(int Index) : IFXCoreParams
{
    private static readonly List<FXActivatorByIndexParams> s_all = [];

    /// <summary>The choice of a look; there is one for each number.</summary>
    public static FXActivatorByIndexParams For(int index)
    {
        while (s_all.Count <= index)
        {
            s_all.Add(new FXActivatorByIndexParams(s_all.Count));
        }
        return s_all[index];
    }
}
