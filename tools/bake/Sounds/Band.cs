using static Corvane.Bake.Sounds.Track;

namespace Corvane.Bake.Sounds;

/// <summary>Plays tunes, so that they can run in a circle.</summary>
sealed class Band
{
    public static IReadOnlyList<string> Players { get; } = ["kalimba", "marimba", "flute", "bells", "guitar", "strings", "bass", "shaker", "drum"];

    static readonly int[] MajorScale = [0, 2, 4, 5, 7, 9, 11];

    /// <summary>Which key of the chord the guitar plucks on each eighth; the first is the bass.</summary>
    static readonly int[] Picking = [-1, 1, 2, 3, 0, 2, 3, 1];

    readonly Tune _tune;
    readonly Track _track;
    readonly double _beat;

    Band(Tune tune)
    {
        _tune = tune;
        _beat = 60.0 / tune.Tempo;
        _track = new(tune.Bars.Count * 4 * _beat, loops: true);
    }

    public static Recording Play(Tune tune)
    {
        var band = new Band(tune);
        for (int bar = 0; bar < tune.Bars.Count; bar++)
            foreach (string player in tune.Bars[bar].Players)
                band.Play(player, tune.Bars[bar], bar * 4 * band._beat);
        band._track.AddRoom(.16);
        return band._track.Finish(.8);
    }

    void Play(string player, Bar bar, double start)
    {
        switch (player)
        {
            case "kalimba":
                Melody(bar, start, (at, hertz, _) => _track.Tone(at, hertz, .3, Instruments.Kalimba, pan: .18));
                break;
            case "marimba":
                Melody(bar, start, (at, hertz, _) => _track.Tone(at, hertz, .27, Instruments.Marimba, pan: .18));
                break;
            case "flute":
                Melody(bar, start, (at, hertz, length) => _track.Tone(at, hertz, .13, Instruments.Flute, .05, .1, length: length * .95, vibrato: .004));
                break;
            case "bells":
                Melody(bar, start, (at, hertz, _) => _track.Tone(at, hertz * 2, .05, Instruments.Bell, .004, -.2));
                break;
            case "guitar":
                Guitar(bar.Chord, start);
                break;
            case "strings":
                Strings(bar.Chord, start);
                break;
            case "bass":
                _track.Tone(start, Hertz(bar.Chord.Bass), .3, Instruments.Bass, .012);
                _track.Tone(start + 2.5 * _beat, Hertz(bar.Chord.Bass), .17, Instruments.Bass, .012);
                break;
            case "shaker":
                for (int eighth = 0; eighth < 8; eighth++)
                    _track.Noise(start + eighth * _beat / 2, .06, eighth % 2 == 1 ? .055 : .028, time => Math.Pow(1 - time, 2) * Math.Min(1, time * 9), _ => 6500, 1.5, .35);
                break;
            case "drum":
                for (int beat = 0; beat < 4; beat += 2)
                    _track.Tone(start + beat * _beat, 82, .22, [new(1, 1, .07)], .004, glide: -8, length: .25);
                break;
        }
    }

    void Melody(Bar bar, double start, Action<double, double, double> play)
    {
        foreach (var note in bar.Melody)
        {
            double length = note.Eighths * _beat / 2;
            if (note.Step is { } step)
            {
                // Steps below the first are 0 and negative.
                int octave = (int)Math.Floor((step - 1) / 7.0), key = 60 + _tune.Scale + octave * 12 + MajorScale[step - 1 - octave * 7];
                play(start, Hertz(key), length);
            }
            start += length;
        }
    }

    void Guitar(Chord chord, double start)
    {
        for (int eighth = 0; eighth < 8; eighth++)
        {
            // Every second one comes a little late, as by hand.
            double swing = eighth % 2 * .045 * _beat;
            int key = Picking[eighth] < 0 ? chord.Bass : chord.Keys[Picking[eighth]];
            _track.Pluck(start + eighth * _beat / 2 + swing, Hertz(key), (eighth == 0 ? .3 : .19) * (.9 + _track.Random.NextDouble() * .2), -.28);
        }
    }

    void Strings(Chord chord, double start)
    {
        foreach (int key in chord.Keys[..3])
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                _track.Tone(start, Hertz(key) * (1 + side * .0018), .028, Instruments.Strings, .7, side * .6, length: 4 * _beat + .5, vibrato: .002);
    }
}
