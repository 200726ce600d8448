/*
 * Keeps running envelopes in a list and finished ones in a pool. AddBoostEffect puts an envelope
 * into the list and hands back the action that ends it, if it needs one; Update advances the list
 * and puts the highest strength into Velocity, which the camera rig reads.
 */
using Corvane.Data.Racing;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Runs the pushes of all boosts at once; the strongest one counts.</summary>
public sealed class BoostEnvelopeProcessor : Component
{
    private readonly List<BoostCameraEnvelope> m_activeBoosts = [];
    private readonly Stack<BoostCameraEnvelope> m_boostPool = new();

    /// <summary>The strength, from 0 to 1.</summary>
    public float Velocity { get; private set; }

    public Action? AddBoostEffect(BoostCameraTypes type)
    {
        if (BoostCameraDefinition.Get(type) is not { } definition)
        {
            return null;
        }
        BoostCameraEnvelope envelope = m_boostPool.TryPop(out BoostCameraEnvelope? idle) ? idle : new BoostCameraEnvelope();
        m_activeBoosts.Add(envelope);
        return envelope.Initialise(definition);
    }

    protected override void Update()
    {
        float strongest = 0;
        // Backwards, so that RemoveAt does not shift envelopes still to be visited.
        for (int i = m_activeBoosts.Count - 1; i >= 0; i--)
        {
            BoostCameraEnvelope envelope = m_activeBoosts[i];
            // Read before the update, so the result is the strength of the step before. Pushes do
            // not add up: 0.4 and 0.7 give 0.7.
            strongest = Math.Max(strongest, envelope.Velocity);
            envelope.Update(Time.Delta);
            if (envelope.IsComplete)
            {
                m_activeBoosts.RemoveAt(i);
                m_boostPool.Push(envelope);
            }
        }
        Velocity = Maths.Clamp01(strongest);
    }
}
