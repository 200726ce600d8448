using System.Collections;
using System.Reflection;
using System.Text.Json;
using Quillon.Collections;

namespace Quillon.Graphs;

/// <summary>
/// Builds the graphs of a definition: first those of the files that it includes, then all of its own as shells, so that they can name each
/// other, and then what is in them. What is wrong is told, and fails its own graph alone.
/// </summary>
/// <typeparam name="TGraph">The kind of graph.</typeparam>
/// <typeparam name="TFile">The record of a whole definition.</typeparam>
/// <typeparam name="TRecord">The record of one graph.</typeparam>
internal abstract class GraphLoader<TGraph, TFile, TRecord> where TGraph : class, IGraph where TFile : GraphFile<TRecord>
{
    /// <summary>Gets what was built, and what was wrong; either may be null.</summary>
    public delegate void Result(Dictionary<string, TGraph>? graphs, List<string>? errors);

    protected abstract string Kind { get; }

    protected abstract string PartsOf { get; }

    protected abstract GraphManager<TGraph> Manager { get; }

    /// <summary>Steps that read a file, from the content if no folder is given, and build it.</summary>
    /// <param name="folder">The folder that the path begins in.</param>
    /// <param name="relativePath">The file.</param>
    /// <param name="onDone">Comes once.</param>
    /// <param name="reuseExisting">Graphs that are there already are held once more, and not built.</param>
    /// <param name="isOverwriteOk">New graphs may take the places of others of their names.</param>
    /// <param name="openFiles">The files that have led here by including each other.</param>
    public IEnumerator LoadFile(string? folder, string relativePath, Result onDone, bool reuseExisting, bool isOverwriteOk, IReadOnlyList<string>? openFiles = null)
    {
        (string text, string path) = ("", "");
        yield return JSONExtensions.ImportJsonFile(folder, relativePath, (read, from) => (text, path) = (read, from));
        path = Path.GetFullPath(path);
        if (openFiles?.Contains(path) == true)
        {
            onDone(null, [Report(null, $"The {Kind} JSON files '{string.Join("', '", openFiles)}' include each other.")]);
            yield break;
        }
        if (text.Length == 0)
        {
            onDone(null, [Report(null, $"Failed to read {Kind} JSON file or file is empty: '{path}'.")]);
            yield break;
        }
        yield return Load(text, onDone, Path.GetDirectoryName(path), reuseExisting, isOverwriteOk, [.. openFiles ?? [], path]);
    }

    /// <summary>Steps that build a definition; see <see cref="LoadFile"/>.</summary>
    public IEnumerator Load(string text, Result onDone, string? includeFolder, bool reuseExisting, bool isOverwriteOk, IReadOnlyList<string>? openFiles = null)
    {
        TFile file;
        try
        {
            file = PlainJson.Read<TFile>(text);
        }
        catch (JsonException failure)
        {
            onDone(null, [Report(null, failure.Message)]);
            yield break;
        }
        var (graphs, errors) = (new Dictionary<string, TGraph>(), new List<string>());
        foreach (string include in file.Includes ?? [])
        {
            yield return LoadFile(includeFolder, include, Merge, reuseExisting, isOverwriteOk, openFiles);
        }
        int known = errors.Count;
        Build(file, graphs, errors, reuseExisting, isOverwriteOk);
        if (errors.Count > known && openFiles is [.., var path])
        {
            Report(errors, $"This is wrong in '{path}'.");
        }
        onDone(graphs, errors.Count > 0 ? errors : null);

        void Merge(Dictionary<string, TGraph>? included, List<string>? problems)
        {
            errors.AddRange(problems ?? []);
            foreach ((string name, TGraph graph) in included ?? [])
            {
                graphs[name] = graph;
            }
        }
    }

    protected static string Report(List<string>? errors, string problem)
    {
        QXOutput.LogError(problem);
        errors?.Add(problem);
        return problem;
    }

    protected static Dictionary<string, JSONFactoryClass> FindClasses<T>()
    {
        var found = new Dictionary<string, JSONFactoryClass>();
        foreach (Type type in ComponentTypes.FindClasses(typeof(T)))
        {
            JSONClassFactory.TryCacheFactoryType<T>(found, type);
        }
        return found;
    }

    protected abstract string NameOf(TRecord record);

    protected abstract TGraph MakeShell(string name, bool isOverwriteOk);

    /// <summary>Fills a shell; false when the graph is of no use.</summary>
    protected abstract bool Fill(TGraph graph, TRecord record, List<string> errors);

    /// <summary>Makes all elements of one kind. Those that wait for others are tried again as long as that helps.</summary>
    /// <param name="records">The elements.</param>
    /// <param name="kind">What messages call one.</param>
    /// <param name="make">Makes one; null when something that it needs may still come.</param>
    /// <param name="describe">Names one in messages.</param>
    /// <param name="errors">Gets what is wrong.</param>
    protected static bool MakeAll<T>(IEnumerable<T> records, string kind, Func<T, object?> make, Func<T, string> describe, List<string> errors)
    {
        bool isSound = true;
        List<T> waiting = [.. records];
        for (int before = int.MaxValue; waiting.Count > 0 && waiting.Count < before;)
        {
            before = waiting.Count;
            waiting.RemoveAll(IsDone);
        }
        if (waiting.Count > 0)
        {
            isSound = false;
            Report(errors, $"Failed to create {kind}s '{string.Join(", ", waiting.Select(describe))}'. Check dependencies are setup correctly.");
        }
        return isSound;

        bool IsDone(T record)
        {
            try
            {
                return make(record) is not null;
            }
            catch (Exception failure)
            {
                isSound = false;
                Report(errors, $"Exception when creating {kind} '{describe(record)}'. '{(failure as TargetInvocationException)?.InnerException?.Message ?? failure.Message}'.");
                return true;
            }
        }
    }

    private void Build(TFile file, Dictionary<string, TGraph> graphs, List<string> errors, bool reuseExisting, bool isOverwriteOk)
    {
        List<(TRecord Record, TGraph Shell)> shells = [];
        foreach (TRecord record in file.Graphs ?? [])
        {
            string name = NameOf(record);
            if (string.IsNullOrEmpty(name))
            {
                Report(errors, $"Failed to construct {Kind} as the name is null or empty.");
                continue;
            }
            if (reuseExisting && Manager.TryAcquire(name, out TGraph? known))
            {
                graphs[name] = known;
                continue;
            }
            try
            {
                shells.Add((record, graphs[name] = MakeShell(name, isOverwriteOk)));
            }
            catch (InvalidOperationException failure)
            {
                Report(errors, failure.Message);
            }
        }
        foreach ((TRecord record, TGraph shell) in shells)
        {
            if (!Fill(shell, record, errors))
            {
                Report(errors, $"Failed to construct {Kind} '{NameOf(record)}' from JSON. Check that sub {Kind}, {PartsOf} are constructed and named correctly.");
                graphs.Remove(NameOf(record));
                Manager.Release(shell.Id);
            }
        }
    }
}
