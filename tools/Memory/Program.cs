using System.Diagnostics;
using System.Reflection;

// Memory [alone] [COURSE...]: starts ./play as a new player, in its real window, and tells what memory the game takes there: at home, in a race,
// after all pages, and then on each course, or on those whose names begin like this. Unless it is alone, a race against others follows each of them.
string top = AppContext.BaseDirectory;
while (!File.Exists(Path.Combine(top, "play")))
{
    top = Path.GetDirectoryName(top) ?? throw new FileNotFoundException("There is no ./play above this program");
}
DirectoryInfo home = Directory.CreateTempSubdirectory();
var game = new ProcessStartInfo(Path.Combine(top, "play"), args.Where(word => word == "alone"));
game.Environment["DOTNET_STARTUP_HOOKS"] = Assembly.GetExecutingAssembly().Location;
game.Environment["XDG_DATA_HOME"] = home.FullName;
game.Environment[MeasuredGame.Courses] = string.Join(' ', args.Where(word => word != "alone"));
using (Process running = Process.Start(game)!)
{
    running.WaitForExit();
}
home.Delete(recursive: true);
