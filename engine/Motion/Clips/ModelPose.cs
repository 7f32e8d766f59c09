using Engine.Formats;

namespace Engine;

/// <summary>How a model stands: the mix of one or more movements, and of an earlier pose while it blends out.</summary>
sealed class ModelPose(ModelParts parts)
{
    readonly PartPose[] _parts = new PartPose[parts.Count];
    PartPose[]? _added;
    PartPose[]? _before;
    float _weight;

    /// <summary>Begins a new mix.</summary>
    public void Clear()
    {
        _weight = 0;
        Array.Fill(_parts, PartPose.Rest);
    }

    /// <summary>Adds a movement. Each weighs as much as it says against those before it.</summary>
    public void Add(ModelMovement movement, float moment, float weight)
    {
        if (weight <= 0)
            return;
        _weight += weight;
        float share = weight / _weight;
        if (share == 1)
        {
            Read(movement, moment, _parts);
            return;
        }
        // Parts that this movement leaves alone are at rest in it.
        _added ??= new PartPose[_parts.Length];
        Array.Fill(_added, PartPose.Rest);
        Read(movement, moment, _added);
        Blend(_added, share);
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
        if (_before != null && share > 0)
            Blend(_before, share);
    }

    public void Apply()
    {
        for (int i = 0; i < _parts.Length; i++)
        {
            var part = parts[i];
            ref readonly var pose = ref _parts[i];
            part.Position = parts.RestPosition(i) + pose.Shift;
            part.Rotation = pose.Turn;
            part.Scale = pose.Scale;
        }
    }

    static void Read(ModelMovement movement, float moment, PartPose[] into)
    {
        // By index: a loop over the interface would allocate.
        for (int i = 0; i < movement.Tracks.Count; i++)
            if (movement.Tracks[i] is var track && track.Part < into.Length)
                into[track.Part] = track.At(moment);
    }

    void Blend(PartPose[] other, float share)
    {
        for (int i = 0; i < _parts.Length; i++)
            _parts[i] = PartPose.Between(_parts[i], other[i], share);
    }
}
