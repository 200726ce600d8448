namespace Engine;

/// <summary>Which bones move which vertex.</summary>
/// <param name="BindPoses">For each bone: from the mesh's space to the bone's, as they lay when the weights were made.</param>
/// <param name="Weights">For each vertex.</param>
public sealed record Skin(Matrix4x4[] BindPoses, BoneWeights[] Weights);
