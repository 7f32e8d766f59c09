using Engine.Formats;

namespace Engine;

/// <summary>Computes the pose of a model from one or more animations, and blends it with an earlier pose.</summary>
/// <remarks>For each pose, call <see cref="Clear"/>, then <see cref="Add"/> for each animation, <see cref="BlendFromKept"/>, and <see cref="Apply"/>.</remarks>
sealed class ModelPose(ModelParts parts)
{
    readonly PartPose[] _parts = new PartPose[parts.Count];

    /// <summary>For each part of the model, the total weight of the animations that move it in the current pose.</summary>
    readonly float[] _weights = new float[parts.Count];

    /// <summary>The pose that <see cref="Keep"/> saved last, or null.</summary>
    PartPose[]? _kept;

    /// <summary>Begins a new pose, with all parts of the model in their rest pose.</summary>
    public void Clear()
    {
        Array.Fill(_parts, PartPose.Rest);
        Array.Clear(_weights);
    }

    /// <summary>Adds an animation to the pose.</summary>
    /// <remarks>The weight is only compared with those of other animations that move the same part, so animations of different parts don't weaken each other.
    /// If the weights on a part add up to less than 1, the rest pose gets the remainder.</remarks>
    public void Add(ModelMovement movement, float moment, float weight)
    {
        if (weight <= 0)
            return;
        foreach (var track in movement.Tracks)
        {
            if (track.Part >= _parts.Length)
                continue;
            ref float sum = ref _weights[track.Part];
            bool isFirst = sum == 0;
            sum += weight;
            _parts[track.Part] = isFirst ? track.At(moment) : PartPose.Between(_parts[track.Part], track.At(moment), weight / sum);
        }
    }

    /// <summary>Saves the current pose, so that <see cref="BlendFromKept"/> can mix it into later poses.</summary>
    public void Keep()
    {
        _kept ??= new PartPose[_parts.Length];
        _parts.CopyTo(_kept, 0);
    }

    /// <summary>Mixes the pose that <see cref="Keep"/> saved into the current one. With a share of 1, only the saved pose is left.</summary>
    /// <remarks>Only use this with animations of the full weight. Otherwise, <see cref="Apply"/> mixes the rest pose into the saved one, too.</remarks>
    public void BlendFromKept(float share)
    {
        if (_kept == null || share <= 0)
            return;
        for (int i = 0; i < _parts.Length; i++)
            _parts[i] = PartPose.Between(_parts[i], _kept[i], share);
    }

    /// <summary>Moves the parts of the model to the pose.</summary>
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
