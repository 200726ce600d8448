using System.Text;

namespace Quillon;

/// <summary>A node of a JSON document in memory. Nodes come from pools: whoever built or decoded a document releases its root.</summary>
public interface IJsonObject
{
    /// <summary>Appends the node's text; false when a part of it has none.</summary>
    bool Encode(StringBuilder text);

    /// <summary>A deep copy from the pools.</summary>
    IJsonObject Clone();

    /// <summary>Gives the node and everything in it back.</summary>
    void Release();
}
