namespace ContentBuilder;

/// <summary>One kind of content: how it is checked, and what the game gets of it.</summary>
internal interface IContentKind
{
    /// <summary>Builds all files of this kind and returns what is wrong with them, each with file and line.</summary>
    IEnumerable<string> Build(string source, string output);
}
