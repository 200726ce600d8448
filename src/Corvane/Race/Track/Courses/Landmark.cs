using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Corvane.Race.Track;

/// <summary>The place and size of the course's landmark.</summary>
public readonly record struct Landmark(double X, double Z, double Height, double Turn, double Scale);
