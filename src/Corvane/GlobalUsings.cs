global using System.Numerics;
global using Engine;
global using Quillon;
global using EventNames = Corvane.Platform.EventNames;
