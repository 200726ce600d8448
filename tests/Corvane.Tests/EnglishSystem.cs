using System.Globalization;
using System.Runtime.CompilerServices;

namespace Corvane.Tests;

/// <summary>Tests read what the game says and writes in English. They do so on every system; those of other languages choose them.</summary>
internal static class EnglishSystem
{
    [ModuleInitializer]
    internal static void Pretend() => (Application.SystemLanguage, CultureInfo.DefaultThreadCurrentCulture) = ("en-US", CultureInfo.InvariantCulture);
}
