using Corvane.Race.Track;

namespace ContentBuilder.Tracks;

/// <summary>Tells how long each course is, how fast it can be driven, how its bends must be taken, and what is wrong with it.</summary>
internal static class CourseReport
{
    public static void Write(string folder)
    {
        foreach (string file in Directory.GetFiles(folder, "*.xml").Order(StringComparer.Ordinal))
        {
            Console.WriteLine(Path.GetFileNameWithoutExtension(file));
            try
            {
                Describe(new Course(file));
            }
            catch (CourseException failure)
            {
                Console.WriteLine($"   ! {(failure.Line > 0 ? $"line {failure.Line}: " : "")}{failure.Message}");
            }
        }
    }

    private static void Describe(Course course)
    {
        var checks = new CourseChecks(course);
        Console.WriteLine($"   {course.Name}, {course.Difficulty}, {course.Main.Length:F0} m");
        foreach (Route route in checks.Routes)
        {
            Console.WriteLine($"   {(route.Via.Length > 0 ? route.Via : "main road"),-10} racer {route.Racer.Time:F1} s, drifting for {route.Racer.Drifted:F0}   learner {route.Learner.Time:F1} s");
        }
        foreach ((RoadLine road, RoadBend bend) in course.Roads.Values.SelectMany(road => road.Bends.Select(bend => (road, bend))))
        {
            // a slight bend is over before it is as tight as it was written
            double radius = 1 / Enumerable.Range(0, (int)(bend.End - bend.Start)).Max(s => Math.Abs(road.Curvature(bend.Start + s)));
            double turning = CourseChecks.Speed / radius * 180 / Math.PI;
            Console.WriteLine($"   {bend.Name,-10} radius {radius,3:F0} m {bend.Turn * 180 / Math.PI,5:F0} degrees {turning,5:F0} degrees/s   {(turning > CourseChecks.Steer ? "drift" : "steer")}");
        }
        foreach (string mistake in checks.Run())
        {
            Console.WriteLine($"   ! {mistake}");
        }
    }
}
