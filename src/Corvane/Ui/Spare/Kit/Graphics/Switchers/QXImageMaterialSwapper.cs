namespace Corvane.Ui.Kit;

/// <summary>Makes pictures of another material for a while, such as a grey one.</summary>
public sealed class QXImageMaterialSwapper : LookSwapper
{
    private readonly Material m_swapToMaterial = null!;
    private readonly Image[] m_imagesToSwap = [];
    private Material?[] m_cachedMaterials = [];

    protected override void Show(bool isSwapped)
    {
        if (isSwapped)
        {
            m_cachedMaterials = [.. m_imagesToSwap.Select(static image => image.Material)];
        }
        for (int i = 0; i < m_imagesToSwap.Length; i++)
        {
            m_imagesToSwap[i].Material = isSwapped ? m_swapToMaterial : m_cachedMaterials[i];
        }
    }
}
