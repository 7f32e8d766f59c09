using Engine.Formats;

namespace Engine;

/// <summary>How a model stands: the mix of one or more movements, and of an earlier pose while it blends out.</summary>
sealed class ModelPose(ModelParts parts)
{
    readonly PartPose[] _parts = new PartPose[parts.Count];

    /// <summary>Of the movements so far that touch the part.</summary>
    readonly float[] _weights = new float[parts.Count];

    PartPose[]? _before;

    /// <summary>Begins a new mix.</summary>
    public void Clear()
    {
        Array.Fill(_parts, PartPose.Rest);
        Array.Clear(_weights);
    }

    /// <summary>Adds a movement. On each part it weighs as much as it says against the others that touch the part;
    /// where all together weigh less than 1, the rest pose takes what is missing. So movements of different parts don't weaken each other.</summary>
    public void Add(ModelMovement movement, float moment, float weight)
    {
        if (weight <= 0)
            return;
        // By index: a loop over the interface would allocate.
        for (int i = 0; i < movement.Tracks.Count; i++)
        {
            var track = movement.Tracks[i];
            if (track.Part >= _parts.Length)
                continue;
            ref float sum = ref _weights[track.Part];
            sum += weight;
            _parts[track.Part] = sum == weight ? track.At(moment) : PartPose.Between(_parts[track.Part], track.At(moment), weight / sum);
        }
    }

    /// <summary>Remembers how the model stands now, to blend away from it.</summary>
    public void Keep()
    {
        _before ??= new PartPose[_parts.Length];
        _parts.CopyTo(_before, 0);
    }

    /// <summary>Mixes in what <see cref="Keep"/> remembered.</summary>
    public void BlendFromKept(float share)
    {
        if (_before == null || share <= 0)
            return;
        for (int i = 0; i < _parts.Length; i++)
            _parts[i] = PartPose.Between(_parts[i], _before[i], share);
    }

    public void Apply()
    {
        for (int i = 0; i < _parts.Length; i++)
        {
            var part = parts[i];
            var pose = _weights[i] is > 0 and < 1 ? PartPose.Between(PartPose.Rest, _parts[i], _weights[i]) : _parts[i];
            part.Position = parts.RestPosition(i) + pose.Shift;
            part.Rotation = pose.Turn;
            part.Scale = pose.Scale;
        }
    }
}
