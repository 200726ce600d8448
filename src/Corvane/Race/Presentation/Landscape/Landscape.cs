/*
 * Puts a course's scenery together in an order that matters: the ground comes first, the road cuts
 * need the ground, and the footing needs both before furniture and rides can be placed. The
 * builders add their meshes to one shared StaticScenery on the parent. Light and backdrop go to
 * the current picture at the end.
 */
using Corvane.Platform;
using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>Everything of a course that is seen, and what travels through it.</summary>
public static class Landscape
{
    private const float BeltFarthest = 260;

    /// <summary>Builds the course's roads, land, plants and sky. Without a picture there is nothing to build.</summary>
    public static void Build(Course course, SceneObject parent)
    {
        if (SceneRenderer.Current is not { } picture)
        {
            return;
        }
        ZoneLook zone = ZoneLook.Load(course.Zone);
        var terrain = new Terrain(course, zone.FloatsInClouds);
        StaticScenery scenery = parent.AddComponent<StaticScenery>();
        // Stays null for a zone that floats in clouds; the cuts and the footing are then made
        // without a ground.
        GroundMesh? ground = zone.FloatsInClouds ? null : new GroundMesh(terrain, zone);
        if (ground is null)
        {
            SeaOfClouds.Build(terrain, scenery);
        }
        ground?.Build(scenery);
        var cuts = new RoadCuts(course, terrain, ground);
        new RoadMesh(course, zone.Road, cuts).Build(scenery);
        var footing = new Footing(terrain, ground, cuts);
        new Furniture(course, zone, terrain, footing, cuts).Build(scenery);
        if (SupportedFeatures.IsFeatureSupported(SupportedFeatures.FeatureType.MediumDetailTracks))
        {
            SendRides(course, zone, footing, scenery);
        }
        if (zone.Air is { } air && Resources.Load<SceneObject>(air) is { } template)
        {
            EngineObject.Instantiate(template, parent.Transform);
        }
        picture.Light = zone.Light;
        picture.Backdrop = Backdrop.Build(zone, course.Name.Length);
        picture.ForgetShadows();
    }

    /// <summary>Lets boats, gondolas and the like set out, and builds the belts that carry things.</summary>
    private static void SendRides(Course course, ZoneLook zone, Footing footing, StaticScenery scenery)
    {
        foreach (Ride ride in course.Rides)
        {
            // The way is needed here even after the travellers have set out, since a belt is built
            // along the same one.
            BaseSpline way = Traveller.Send(ride, [.. ride.Stops.Select(StopAt)], scenery.Transform);
            if (ride.Every > 0)
            {
                scenery.Add(RuntimeConveyor.Build(way, footing, zone.Road), BeltFarthest, casts: true, fades: true);
            }
        }

        // A stop's height counts from the land or the water, whichever is higher: land at 3, water
        // at 5 and a height of 1 give 6. Without water the smallest float lets the land win.
        Vector3 StopAt((double X, double Z, double Height) stop) =>
            new((float)stop.X, Math.Max(footing.Above(stop.X, stop.Z), zone.Water?.Level ?? float.MinValue) + (float)stop.Height, (float)stop.Z);
    }
}
