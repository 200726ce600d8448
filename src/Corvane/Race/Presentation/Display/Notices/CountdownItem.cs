using System.Collections;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Quillon.Objects;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>A number of the countdown, or its last word.</summary>
public sealed class CountdownItem : FlashedItem
{
    private readonly AudioClip? m_audioClip;

    public AudioClip? AudioClip => m_audioClip;
}
