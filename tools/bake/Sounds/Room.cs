namespace Corvane.Bake.Sounds;

/// <summary>The echo of a wooden room: eight ways for the sound, each of which feeds all others.</summary>
/// <param name="seconds">Until it has died away.</param>
sealed class Room(double seconds)
{
    /// <summary>Share of the high tones that a wall swallows.</summary>
    const float Damping = .38f;

    static readonly int[] Ways = [1031, 1277, 1511, 1787, 2039, 2269, 2557, 2879];

    readonly float[][] _echoes = [.. Ways.Select(way => new float[way])];
    readonly float[] _kept = [.. Ways.Select(way => MathF.Pow(.001f, way / (float)(seconds * Track.Rate)))];
    readonly float[] _dull = new float[Ways.Length];

    /// <param name="loops">Runs round twice, so that the end's echo already stands at the start.</param>
    public void Fill(float[] left, float[] right, double wet, bool loops)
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

    /// <summary>Every second way begins and ends at the right.</summary>
    (float Left, float Right) Next(float left, float right, int moment)
    {
        float sum = 0, heardLeft = 0, heardRight = 0;
        for (int i = 0; i < Ways.Length; i++)
        {
            float arrived = _echoes[i][moment % Ways[i]] * _kept[i];
            _dull[i] = arrived + (_dull[i] - arrived) * Damping;
            sum += _dull[i];
            if (i % 2 == 0)
                heardLeft += i % 4 == 0 ? _dull[i] : -_dull[i];
            else
                heardRight += i % 4 == 1 ? _dull[i] : -_dull[i];
        }
        for (int i = 0; i < Ways.Length; i++)
            _echoes[i][moment % Ways[i]] = (i % 2 == 0 ? left : right) + _dull[i] - sum * 2 / Ways.Length;
        return (heardLeft, heardRight);
    }
}
