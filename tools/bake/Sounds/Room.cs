namespace Corvane.Bake.Sounds;

/// <summary>The echo of a small room: four delays that feed themselves, then two that blur.</summary>
/// <param name="shift">Makes the delays this much longer.</param>
sealed class Room(int shift)
{
    const float Decay = .78f, Damping = .55f;

    readonly float[][] _echoes = [new float[1557 + shift], new float[1617 + shift], new float[1491 + shift], new float[1422 + shift]];
    readonly float[][] _blurs = [new float[225 + shift], new float[556 + shift]];
    readonly float[] _dull = new float[4];

    /// <param name="loops">Runs round twice, so that the end's echo already stands at the start.</param>
    public void Fill(float[] sound, double wet, bool loops)
    {
        var echo = new float[sound.Length];
        int moment = 0;
        for (int pass = loops ? 0 : 1; pass < 2; pass++)
            for (int i = 0; i < sound.Length; i++, moment++)
                echo[i] = Next(sound[i], moment);
        for (int i = 0; i < sound.Length; i++)
            sound[i] += (float)(echo[i] * wet);
    }

    float Next(float value, int moment)
    {
        float sum = 0;
        for (int i = 0; i < _echoes.Length; i++)
        {
            ref float place = ref _echoes[i][moment % _echoes[i].Length];
            // Walls swallow the high tones first.
            _dull[i] += (place - _dull[i]) * Damping;
            sum += place;
            place = value + _dull[i] * Decay;
        }
        foreach (var blur in _blurs)
        {
            ref float place = ref blur[moment % blur.Length];
            float before = place;
            place = sum + before * .5f;
            sum = before - place * .5f;
        }
        return sum;
    }
}
