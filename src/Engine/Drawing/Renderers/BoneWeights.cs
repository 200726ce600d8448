namespace Engine;

/// <summary>Up to four bones that move a vertex; their shares make 1 together.</summary>
public readonly record struct BoneWeights(int Bone0, float Share0, int Bone1 = 0, float Share1 = 0, int Bone2 = 0, float Share2 = 0, int Bone3 = 0, float Share3 = 0);
