using BenchmarkDotNet.Attributes;
using ClientDataApi;
using Protocol.Tests;
using StateServerApi;

namespace Bench;

/// <summary>Encoding and decoding of the two largest messages, with something in every field.</summary>
[MemoryDiagnoser]
public class CodecBenchmarks
{
    private readonly PlayerState m_state = (PlayerState)Samples.Fill(typeof(PlayerState), new Random(1));
    private readonly GameDefinitions m_definitions = (GameDefinitions)Samples.Fill(typeof(GameDefinitions), new Random(1));
    private byte[] m_stateBytes = [];
    private byte[] m_definitionBytes = [];

    [GlobalSetup]
    public void Encode() => (m_stateBytes, m_definitionBytes) = (m_state.encode(), m_definitions.encode());

    [Benchmark]
    public byte[] EncodePlayerState() => m_state.encode();

    [Benchmark]
    public PlayerState DecodePlayerState() => PlayerState.decode(m_stateBytes);

    [Benchmark]
    public byte[] EncodeDefinitions() => m_definitions.encode();

    [Benchmark]
    public GameDefinitions DecodeDefinitions() => GameDefinitions.decode(m_definitionBytes);
}
