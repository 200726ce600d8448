namespace Corvane.Race.Track;

public sealed partial class LightWeightSpline
{
    /// <summary>A place that the curve runs through, given as seen from the curve's object, and the segment that begins there.</summary>
    public sealed class LightWeightKnot
    {
        public LightweightTransform Transform { get; set; }

        /// <summary>From the knot to its outgoing handle, in the world.</summary>
        public Vector3 TangentNext { get; set; }

        /// <summary>From the knot to its incoming handle, in the world.</summary>
        public Vector3 TangentPrev { get; set; }

        public Matrix4x4 LocalTransform { get; private set; } = Matrix4x4.Identity;

        /// <summary>What lies under the segment.</summary>
        public KnotTrackType Type { get; private set; }

        /// <summary>The length of the segment; 0 for the last knot.</summary>
        public float Length { get; private set; }

        /// <summary>The incoming handle, as seen from the knot.</summary>
        public Vector3 ControlPointPrev { get; private set; }

        /// <summary>The outgoing handle, as seen from the knot.</summary>
        public Vector3 ControlPointNext { get; private set; }

        /// <summary>The values of t at which each 1024th of the segment's length is reached.</summary>
        public float[] TLUT { get; private set; } = [];

        public void Initialise(Matrix4x4 localTransform, KnotTrackType knotType, float length, Vector3 controlPointPrev, Vector3 controlPointNext, float[] lut) =>
            (LocalTransform, Type, Length, ControlPointPrev, ControlPointNext, TLUT) = (localTransform, knotType, length, controlPointPrev, controlPointNext, lut);

        /// <summary>An entry of the table; beyond its ends 0 and 1.</summary>
        public float GetLUTValue(int index) => TLUT.Length == 0 || index < 0 ? 0 : index >= TLUT.Length ? 1 : TLUT[index];

        /// <summary>Finds the knot's place in the world.</summary>
        internal void Place(Matrix4x4 world)
        {
            Matrix4x4 place = LocalTransform * world;
            Transform = new LightweightTransform(place.ExtractTranslationFromMatrix(), place.ExtractRotationFromMatrix());
            TangentNext = Vector3.Transform(ControlPointNext, place) - Transform.Location;
            TangentPrev = Vector3.Transform(ControlPointPrev, place) - Transform.Location;
        }

        /// <summary>The knot facing the other way, with the segment that led to it.</summary>
        internal LightWeightKnot Turned(LightWeightKnot? segment)
        {
            Quaternion round = Maths.AngleAxis(180, Vector3.UnitY);
            var table = new float[segment?.TLUT.Length ?? 0];
            for (int i = 0; i < table.Length; i++)
            {
                table[i] = 1 - segment!.TLUT[^(i + 1)];
            }
            var turned = new LightWeightKnot();
            turned.Initialise(Matrix4x4.CreateFromQuaternion(round) * LocalTransform, segment?.Type ?? KnotTrackType.Track, segment?.Length ?? 0,
                Vector3.Transform(ControlPointNext, round), Vector3.Transform(ControlPointPrev, round), table);
            return turned;
        }
    }
}
