using System.Xml.Linq;

namespace Corvane.Race.Track;

/// <summary>Some lanes that leave the main road, take a line of their own and come back.</summary>
public sealed class RoadFork
{
    /// <summary>A fork's road begins and ends with this much straight.</summary>
    private const double Lead = 50;

    /// <summary>Room for a kerb on both roads.</summary>
    private const double TwoKerbs = 2.5;

    /// <summary>So far before the roads part the fork begins to take heights of its own.</summary>
    private const double Parting = 8;

    internal RoadFork(Course course, XElement element)
    {
        RoadLine main = course.Main;
        Name = (string)element.Attribute("name")!;
        Lanes = CourseFile.Lanes((string)element.Attribute("lanes")!);
        Stay = [.. Enumerable.Range(1, Course.LaneCount).Except(Lanes)];
        IsShortcut = (string?)element.Attribute("shortcut") == "true";
        Start = course.Place((string)element.Attribute("from")!);
        End = course.Place((string)element.Attribute("to")!);
        if (!(Start > 0 && End > Start && End < main.Length - Course.RunUp))
        {
            throw new CourseException($"fork {Name}: it may not pass the finish line");
        }
        double radius = CourseFile.Number(element, "radius", 60);
        RoadPoint[] points = [Ahead(Start, 0), Ahead(Start, Lead), .. element.Elements("Point").Select(point => new RoadPoint(point)), Ahead(End, -Lead), Ahead(End, 0)];
        try
        {
            Line = new RoadLine(points, closed: false);
        }
        catch (CourseException failure)
        {
            throw new CourseException($"fork {Name}: {failure.Message}");
        }
        Line.Grade([(0, main.HeightAt(Start)), (Line.Length, main.HeightAt(End))]);
        Part = FindClear(main, begins: true);
        Join = FindClear(main, begins: false);
        BlendInto(main, Line.Height, main.Height);
        BlendInto(main, Line.Bank, main.Bank);

        RoadPoint Ahead(double s, double ahead)
        {
            double heading = main.Heading(s);
            return new RoadPoint(main.X(s) + (ahead * Math.Sin(heading)), main.Z(s) + (ahead * Math.Cos(heading))) { Radius = radius };
        }
    }

    public string Name { get; }

    public IReadOnlyList<int> Lanes { get; }

    /// <summary>The lanes that stay on the main road.</summary>
    public IReadOnlyList<int> Stay { get; }

    public bool IsShortcut { get; }

    /// <summary>Where on the main road the fork begins and ends.</summary>
    public double Start { get; }

    public double End { get; }

    public RoadLine Line { get; }

    /// <summary>How far after its beginning the fork's nearest lane is clear of the main road.</summary>
    public double Part { get; }

    /// <summary>How far before its end the fork's nearest lane meets the main road.</summary>
    public double Join { get; }

    /// <summary>As long as it touches the main road the fork lies in it.</summary>
    private void BlendInto(RoadLine main, double[] own, double[] other)
    {
        for (int i = 0; i < own.Length; i++)
        {
            double s = i * Line.Step;
            double near = Curves.Smooth((s - Part + Parting) / (2 * Lead)), far = Curves.Smooth((Line.Length - s - Join + Parting) / (2 * Lead));
            own[i] = (own[i] * Math.Min(near, far)) + (main.At(other, Start + s) * (1 - near)) + (main.At(other, End - Line.Length + s) * (1 - far));
        }
    }

    private double FindClear(RoadLine main, bool begins)
    {
        (int lane, int other) = Lanes[0] == 1 ? (Lanes[^1], Stay[0]) : (Lanes[0], Stay[^1]);
        for (double reach = 0; reach < Math.Min(Line.Length, End - Start) / 2; reach++)
        {
            RoadFrame there = main.Frame(begins ? Start + reach : End - reach, Course.Slot(other));
            Vector3 way = Line.Frame(begins ? reach : Line.Length - reach, Course.Slot(lane)).Position - there.Position;
            if (Math.Abs(Vector3.Dot(way, there.Right)) > Course.LaneWidth + TwoKerbs)
            {
                return reach;
            }
        }
        throw new CourseException($"fork {Name}: its road never leaves the main one");
    }
}
