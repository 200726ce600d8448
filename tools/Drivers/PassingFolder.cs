/// <summary>Makes folders that are gone when the program has ended.</summary>
internal static class PassingFolder
{
    public static string Make()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            try
            {
                Directory.Delete(folder, recursive: true);
            }
            catch (IOException)
            {
                // somebody still writes in it
            }
        };
        return folder;
    }
}
