using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Xml.Linq;
using ContentBuilder.Sounds;
using Corvane.Data;
using Corvane.Race.Simulation;
using Engine;

namespace ContentBuilder.Kinds;

/// <summary>
/// Renders sounds and music from their recipes, and lists which cues each sound serves and which sounds are loops. What was rendered once is kept for this user, so
/// that other clones and later builds find it.
/// </summary>
internal sealed class SoundRecipes : IContentKind
{
    /// <summary>Raise this when the same recipes are to sound different.</summary>
    private const string RenderingVersion = "2";

    private static readonly string s_cache = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Corvane", "rendered sounds");

    public IEnumerable<string> Build(string source, string output)
    {
        string target = Directory.CreateDirectory(Path.Combine(output, "sounds")).FullName;
        string voices = Directory.CreateDirectory(ContentBundles.FolderOf(output, CharacterLoader.CharactersAssetBundle, "sounds")).FullName;
        Directory.CreateDirectory(s_cache);
        var mistakes = new ConcurrentBag<string>();
        try
        {
            List<Work> works = ReadRecipes(source);
            foreach (string stale in Directory.GetFiles(target).Concat(Directory.GetFiles(voices)).Where(file => !works.Exists(work => Path.Combine(FolderOf(work), work.FileName) == file)))
            {
                File.Delete(stale);
            }
            Parallel.ForEach(Partitioner.Create(works.Where(work => !File.Exists(work.Cached)).ToList(), EnumerablePartitionerOptions.NoBuffering), work => Render(work, mistakes));
            if (mistakes.IsEmpty)
            {
                works.ForEach(work => work.CopyTo(FolderOf(work)));
                WriteTable(works, Path.Combine(target, SoundTable.FileName));
            }
        }
        catch (FormatException failure)
        {
            mistakes.Add(failure.Message);
        }
        return mistakes;

        string FolderOf(Work work) => work.IsVoice ? voices : target;
    }

    private static List<Work> ReadRecipes(string source)
    {
        var synthesiser = new Synthesiser();
        List<(string Name, XElement Recipe)> files = Recipe.LoadAll(source);
        string shared = string.Concat(files.Where(file => file.Name is "parts" or "instruments").Select(file => file.Recipe.ToString()));
        var works = new List<Work>();
        foreach ((string name, XElement recipe) in files)
        {
            if (recipe.Name == "Music")
            {
                works.Add(new Work(name, recipe + shared, () => new Score(recipe, false).Render(synthesiser, name), IsMusic: true));
                if (recipe.Element("LastLap") is not null)
                {
                    works.Add(new Work(name + "_last_lap", recipe + shared + "last", () => new Score(recipe, true).Render(synthesiser, name + "_last_lap"), IsMusic: true));
                }
                continue;
            }
            string[] before = [.. synthesiser.Sounds];
            synthesiser.Read(recipe);
            works.AddRange(synthesiser.Sounds.Except(before).Select(sound => new Work(sound, sound + recipe + shared, () => synthesiser.Render(sound), IsLoop: synthesiser.IsLoop(sound), IsVoice: name == "voices", Cues: synthesiser.CuesOf(sound))));
        }
        return works;
    }

    private static void Render(Work work, ConcurrentBag<string> mistakes)
    {
        try
        {
            Clip clip = work.Render();
            string unfinished = $"{work.Cached}.{Environment.ProcessId}";
            using (FileStream file = File.Create(unfinished))
            {
                short[] samples = clip.ToShorts();
                if (work.IsMusic)
                {
                    CompressedSound.Write(file, samples, 2, clip.Loop);
                }
                else
                {
                    WaveFile.Write(file, samples, 1);
                }
            }
            File.Move(unfinished, work.Cached, overwrite: true);
        }
        catch (FormatException failure)
        {
            mistakes.Add(failure.Message);
        }
    }

    private static void WriteTable(List<Work> works, string path)
    {
        var table = new SoundTable();
        foreach (IGrouping<string, string> cue in works.SelectMany(work => work.Cues.Select(cue => (cue, work.Name))).GroupBy(pair => pair.cue, pair => pair.Name))
        {
            table.Cues[cue.Key] = [.. cue];
        }
        table.Loops.UnionWith(works.Where(work => work.IsLoop).Select(work => work.Name));
        File.WriteAllText(path, JsonSerializer.Serialize(table));
    }

    /// <summary>One sound to be rendered, under a name that its recipe gives it. What drivers say comes with them.</summary>
    private sealed record Work(string Name, string RecipeText, Func<Clip> Render, bool IsMusic = false, bool IsLoop = false, bool IsVoice = false, params string[] Cues)
    {
        public string FileName => Name + (IsMusic ? CompressedSound.Extension : WaveFile.Extension);

        public string Cached { get; } = Path.Combine(s_cache, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(RenderingVersion + RecipeText)))[..32]);

        public void CopyTo(string folder)
        {
            var copy = new FileInfo(Path.Combine(folder, FileName));
            if (!copy.Exists || copy.LastWriteTimeUtc != File.GetLastWriteTimeUtc(Cached))
            {
                File.Copy(Cached, copy.FullName, overwrite: true);
            }
        }
    }
}
