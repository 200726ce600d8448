using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>Paints the lines between the lanes and the finish line.</summary>
internal sealed class RoadMarkings(Course course, RoadLook look)
{
    /// <summary>The broken lines between lanes lie a finger's breadth above the road.</summary>
    public void AddDashes(MeshBuilder mesh, string road, double start, double end)
    {
        const double every = 7.5, length = 3;
        RoadLine line = course.Roads[road];
        byte finish = (byte)(look.Luminous ? Finish.Signal : Finish.Matt);
        for (double s = Math.Ceiling(start / every) * every; s < end && s + length < line.Length; s += every)
        {
            if (course.IsWithin(course.Jumps, road, s) || course.IsWithin(course.Jumps, road, s + length))
            {
                continue;
            }
            (int first, int last) = course.Lanes(road, s);
            for (int lane = first; lane < last; lane++)
            {
                // lanes beyond the middle one end towards the left, the others towards the right
                double near = lane >= 3 ? course.Offset(road, lane, s) + 1.5 : course.Offset(road, lane + 1, s) - 1.5;
                double far = lane >= 3 ? course.Offset(road, lane, s + length) + 1.5 : course.Offset(road, lane + 1, s + length) - 1.5;
                (double left, double right) = course.EdgesAt(road, s);
                if (near < left + 0.8 || near > right - 0.8 || IsInGore(road, s, near))
                {
                    continue;
                }
                RoadFrame a = line.Frame(s, near, 0.025), b = line.Frame(s + length, far, 0.025);
                Vector3 aside = a.Right * 0.09f, bside = b.Right * 0.09f;
                mesh.Quad(new MeshVertex(a.Position - aside, a.Up, look.Line, finish), new MeshVertex(b.Position - bside, b.Up, look.Line, finish),
                    new MeshVertex(b.Position + bside, b.Up, look.Line, finish), new MeshVertex(a.Position + aside, a.Up, look.Line, finish));
            }
        }
    }

    /// <summary>Light and dark squares lie across the road, a little above the lines between the lanes.</summary>
    public void AddFinishLine(MeshBuilder mesh)
    {
        const int rows = 3;
        const double square = Course.LaneWidth / 4, above = 0.04;
        double left = Course.Slot(1) - (Course.LaneWidth / 2);
        for (int row = 0; row < rows; row++)
        {
            for (int column = 0; column < Course.LaneCount * 4; column++)
            {
                double s = row * square, across = left + (column * square);
                Vector3 colour = (row + column) % 2 == 0 ? look.Line : look.Surface * 0.35f;
                mesh.Quad(Corner(s, across), Corner(s + square, across), Corner(s + square, across + square), Corner(s, across + square));

                MeshVertex Corner(double at, double offset) => new(course.Main.Frame(at, offset, above).Position, course.Main.Frame(at).Up, colour, 0);
            }
        }
    }

    /// <summary>Whether a place on the main road belongs to a fork that begins or ends there.</summary>
    private bool IsInGore(string road, double s, double offset)
    {
        foreach (RoadFork fork in course.Forks)
        {
            if (road.Length == 0 && ((s > fork.Start && s < fork.Start + fork.Part) || (s > fork.End - fork.Join && s < fork.End)))
            {
                return fork.Lanes[0] == 1 ? offset < Course.Slot(fork.Stay[0]) - 1 : offset > Course.Slot(fork.Stay[^1]) + 1;
            }
        }
        return false;
    }
}
