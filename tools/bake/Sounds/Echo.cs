namespace Corvane.Bake.Sounds;

/// <summary>Creates the echo of a wooden room. The sound takes eight paths with different lengths, and each of them feeds all others.</summary>
/// <param name="seconds">The time until the echo has faded away.</param>
sealed class Echo(double seconds)
{
    /// <summary>The share of high tones that a wall absorbs.</summary>
    const float Damping = .38f;

    /// <summary>The lengths of the eight paths that the sound takes through the room, in samples.</summary>
    static readonly int[] Lengths = [1031, 1277, 1511, 1787, 2039, 2269, 2557, 2879];

    readonly float[][] _echoes = [.. Lengths.Select(length => new float[length])];
    readonly float[] _kept = [.. Lengths.Select(length => MathF.Pow(.001f, length / (float)(seconds * Track.Rate)))];
    readonly float[] _dull = new float[Lengths.Length];

    /// <summary>Adds the echo to a sound.</summary>
    /// <param name="wet">The loudness of the echo.</param>
    /// <param name="loops">Whether the sound repeats. The start then also contains the echo of the end.</param>
    public void AddTo(float[] left, float[] right, double wet, bool loops)
    {
        float level = (float)wet * .5f;
        int moment = 0;
        for (int pass = loops ? 0 : 1; pass < 2; pass++)
            for (int i = 0; i < left.Length; i++, moment++)
            {
                var (echoLeft, echoRight) = Next(left[i], right[i], moment);
                if (pass == 0)
                    continue;
                left[i] += echoLeft * level;
                right[i] += echoRight * level;
            }
    }

    /// <summary>Adds the next sample of the sound, and returns the echo at the same moment.</summary>
    (float Left, float Right) Next(float left, float right, int moment)
    {
        float sum = 0, heardLeft = 0, heardRight = 0;
        for (int i = 0; i < Lengths.Length; i++)
        {
            float arrived = _echoes[i][moment % Lengths[i]] * _kept[i];
            _dull[i] = arrived + (_dull[i] - arrived) * Damping;
            sum += _dull[i];
            if (i % 2 == 0)
                heardLeft += i % 4 == 0 ? _dull[i] : -_dull[i];
            else
                heardRight += i % 4 == 1 ? _dull[i] : -_dull[i];
        }
        for (int i = 0; i < Lengths.Length; i++)
            _echoes[i][moment % Lengths[i]] = (i % 2 == 0 ? left : right) + _dull[i] - sum * 2 / Lengths.Length;
        return (heardLeft, heardRight);
    }
}
