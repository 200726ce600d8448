using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Corvane.Race.Track;

/// <summary>A thing beside the road, placed by hand.</summary>
public readonly record struct SceneryThing(string Model, double X, double Z, double Heading, double Height, double Scale);
