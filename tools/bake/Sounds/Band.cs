using static Corvane.Bake.Sounds.Noises;
using static Corvane.Bake.Sounds.Track;

namespace Corvane.Bake.Sounds;

/// <summary>Plays tunes as people would: not exactly on the beat, louder in the middle of a phrase, and slower at the end.</summary>
sealed class Band
{
    /// <summary>The time that the last notes need to fade away, in seconds.</summary>
    const double Tail = 4.5;

    const double Loudness = -18;

    /// <summary>The instruments that can play the melody. Arguments: the track, the time, the key, the duration and the loudness of a note.</summary>
    static readonly Dictionary<string, Action<Track, double, int, double, double>> Soloists = new()
    {
        ["kalimba"] = (track, at, key, _, level) => track.Tone(at, Hertz(key), .22 * level, Instruments.Kalimba, .002, .16),
        ["marimba"] = (track, at, key, _, level) => track.Tone(at, Hertz(key), .34 * level, Instruments.Marimba, .003, -.2),
        ["vibraphone"] = (track, at, key, length, level) => track.Tone(at, Hertz(key), .2 * level, Instruments.Vibraphone, .004, -.24, length: length + 1.2),
        ["celesta"] = (track, at, key, _, level) => track.Tone(at, Hertz(key), .22 * level, Instruments.Celesta, .002, .1),
        ["harp"] = (track, at, key, _, level) => track.Pluck(at, Hertz(key), .5 * level, Plucked.Harp, -.12),
        ["clarinet"] = (track, at, key, length, level) => track.Blow(at - .02, Hertz(key), length, .125 * level, Blown.Clarinet, .08),
        ["flute"] = (track, at, key, length, level) => track.Blow(at - .03, Hertz(key), length, .15 * level, Blown.Flute, .22),
        ["accordion"] = Accordion,
    };

    /// <summary>The instruments that accompany the melody. Each method plays one bar.</summary>
    static readonly Dictionary<string, Action<Band, int>> Companions = new()
    {
        ["guitar"] = (band, bar) => band.Guitar(bar),
        ["ukulele"] = (band, bar) => band.Ukulele(bar),
        ["bass"] = (band, bar) => band.Bass(bar),
        ["walking"] = (band, bar) => band.WalkingBass(bar),
        ["strings"] = (band, bar) => band.Strings(bar),
        ["bellows"] = (band, bar) => band.Bellows(bar),
        ["brushes"] = (band, bar) => band.Brushes(bar),
        ["shaker"] = (band, bar) => band.Shaker(bar),
        ["drum"] = (band, bar) => band.Drum(bar),
    };

    readonly Tune _tune;
    readonly Track _track;
    readonly double _beat;

    /// <summary>The time at which each bar begins, in seconds. The last two bars are slower.</summary>
    readonly double[] _starts;

    Band(Tune tune)
    {
        _tune = tune;
        _beat = 60.0 / tune.Tempo;
        _starts = new double[tune.Bars.Count + 1];
        for (int bar = 0; bar < tune.Bars.Count; bar++)
            _starts[bar + 1] = _starts[bar] + tune.Beats * _beat * (bar - tune.Bars.Count) switch { -1 => 1.25, -2 => 1.1, _ => 1 };
        _track = new(_starts[^1] + Tail);
    }

    /// <summary>Whether an instrument exists.</summary>
    /// <param name="player">The name of the instrument. For the melody, a colon and a way of playing can follow, as described in <see cref="Tune"/>.</param>
    public static bool HasInstrument(string player) => player.Split(':') switch
    {
        [var name] => Soloists.ContainsKey(name) || Companions.ContainsKey(name),
        [var name, "high" or "below" or "answer"] => Soloists.ContainsKey(name),
        _ => false,
    };

    public static Recording Play(Tune tune)
    {
        var band = new Band(tune);
        for (int bar = 0; bar < tune.Bars.Count; bar++)
            foreach (string player in tune.Bars[bar].Players)
                if (Companions.TryGetValue(player, out var play))
                    play(band, bar);
                else
                    band.Melody(bar, player.Split(':'));
        band._track.AddEcho(.2, 1.3);
        return band._track.Finish(Loudness, isTune: true);
    }

    void Melody(int bar, string[] player)
    {
        var play = Soloists[player[0]];
        string style = player.ElementAtOrDefault(1) ?? "";
        int eighth = 0;
        foreach (var note in _tune.Bars[bar].Bar.Melody)
        {
            if (note.Key is { } key)
            {
                var chord = ChordAt(bar, eighth);
                double length = Time(bar, eighth + note.Eighths) - Time(bar, eighth);
                if (style == "answer")
                    Answer(bar, eighth, note.Eighths, play);
                else
                    play(_track, Human(bar, eighth),
                        style == "high" ? key + 12 : style == "below" ? chord.Below(key) : key,
                        length, Swell(bar, eighth) * (style == "" ? 1 : .5));
            }
            eighth += note.Eighths;
        }
    }

    /// <summary>Plays two or three rising notes of the chord during a long note of the melody.</summary>
    void Answer(int bar, int eighth, int eighths, Action<Track, double, int, double, double> play)
    {
        for (int i = 0; eighths >= 4 && i < 3 && i + 2 < eighths; i++)
            play(_track, Human(bar, eighth + 2 + i), ChordAt(bar, eighth + 2 + i).Keys[i + 1] + 12, _beat / 2, Swell(bar, eighth) * (.4 + i * .05));
    }

    /// <summary>Plays an accordion note. It consists of two slightly different pitches, which gives the accordion its typical sound.</summary>
    static void Accordion(Track track, double at, int key, double length, double level)
    {
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            track.Blow(at - .02, Hertz(key) + side * .9, length, .07 * level, Blown.Accordion, -.1 + side * .12);
    }

    /// <summary>Plays the notes of the chord one after the other, with the bass notes on the beat.</summary>
    void Guitar(int bar)
    {
        ReadOnlySpan<int> fingers = _tune.Beats == 3 ? [0, 1, 2, 3, 2, 1] : [0, 1, 2, 3, 0, 2, 3, 1];
        for (int eighth = 0; eighth < fingers.Length; eighth++)
        {
            var chord = ChordAt(bar, eighth);
            int key = fingers[eighth] > 0 ? chord.Keys[fingers[eighth]] : (eighth == 0 ? chord.Bass : chord.Fifth) + 12;
            _track.Pluck(Human(bar, eighth), Hertz(key), (fingers[eighth] == 0 ? .28 : .2) * Swell(bar, eighth) * _track.Any(.85, 1.1), Plucked.Guitar, -.3);
        }
    }

    /// <summary>Strums the chord between the notes of the bass.</summary>
    void Ukulele(int bar)
    {
        ReadOnlySpan<int> strokes = _tune.Beats == 3 ? [2, 4] : [2, 5, 6];
        foreach (int eighth in strokes)
        {
            int[] keys = ChordAt(bar, eighth).Keys;
            double start = Human(bar, eighth);
            for (int i = 0; i < keys.Length; i++)
            {
                // Strokes off the beat go upwards.
                int key = keys[eighth % 2 == 0 ? i : keys.Length - 1 - i] + 12;
                _track.Pluck(start + i * .011, Hertz(key), (eighth % 2 == 0 ? .2 : .1) * _track.Any(.85, 1.1),
                    Plucked.Ukulele, .34, eighth % 2 == 0 ? .3 : .16);
            }
        }
    }

    void Bass(int bar)
    {
        PluckBass(bar, 0, ChordAt(bar, 0).Bass, 1);
        if (_tune.Beats == 4)
            PluckBass(bar, 4, ChordAt(bar, 4) is var second && second == ChordAt(bar, 0) ? second.Fifth : second.Bass, .8);
    }

    /// <summary>Plays a bass note on every beat. The last one is a semitone away from the first note of the next bar, and leads to it.</summary>
    void WalkingBass(int bar)
    {
        var (first, second) = (ChordAt(bar, 0), ChordAt(bar, 4));
        int next = ChordAt((bar + 1) % _tune.Bars.Count, 0).Bass;
        int[] keys = first == second ? [first.Bass, first.Keys[1] - 24, first.Fifth, 0] : [first.Bass, first.Fifth, second.Bass, 0];
        keys[3] = next > keys[2] ? next - 1 : next + 1;
        for (int beat = 0; beat < keys.Length; beat++)
            PluckBass(bar, beat * 2, keys[beat], beat % 2 == 0 ? .95 : .75);
    }

    void PluckBass(int bar, int eighth, int key, double level) =>
        _track.Pluck(Human(bar, eighth), Hertz(key), .31 * level, Plucked.Bass, length: _beat * (_tune.Beats == 3 ? 2.4 : 1.7));

    void Strings(int bar) => Hold(bar, (at, key, length) =>
    {
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            _track.Blow(at, Hertz(key) * (1 + side * .0016), length, .018, Blown.Strings, side * .55);
    });

    void Bellows(int bar) => Hold(bar, (at, key, length) => Accordion(_track, at, key, length * .92, .26));

    /// <summary>Plays three notes of each chord for as long as the chord lasts.</summary>
    void Hold(int bar, Action<double, int, double> play)
    {
        int chords = _tune.Bars[bar].Bar.Chords.Length, eighths = _tune.Beats * 2 / chords;
        for (int i = 0; i < chords; i++)
            foreach (int key in ChordAt(bar, i * eighths).Keys[..3])
                play(Time(bar, i * eighths), key, Time(bar, (i + 1) * eighths) - Time(bar, i * eighths));
    }

    /// <summary>Plays a drum with two brushes: one sweeps across the drum, the other taps it.</summary>
    void Brushes(int bar)
    {
        for (int beat = 0; beat < _tune.Beats; beat++)
        {
            bool wipes = _tune.Beats == 3 ? beat == 0 : beat % 2 == 0;
            if (wipes)
                _track.Noise(Time(bar, beat * 2), _beat * 1.1, .08, Hump, time => Between(2600, 4600, Hump(time)), .9, .15);
            else
                _track.Noise(Human(bar, beat * 2), .13, .24, Burst(5), _ => 3300, .8, .22);
            if (_tune.Swing > .5 && !wipes)
                _track.Noise(Human(bar, beat * 2 + 1), .07, .1, Burst(5), _ => 4200, .8, .22);
        }
    }

    void Shaker(int bar)
    {
        for (int eighth = 0; eighth < _tune.Beats * 2; eighth++)
            _track.Noise(Human(bar, eighth), .075, eighth % 2 == 1 ? .11 : .065, time => Hump(Math.Sqrt(time)) * (1 - time), _ => 6200, 1.3, .4);
    }

    void Drum(int bar)
    {
        _track.Tone(Human(bar, 0), 74, .3, Instruments.Skin, .004, glide: -3);
        if (_tune.Beats == 4)
            _track.Tone(Human(bar, 5), 78, .16, Instruments.Skin, .004, glide: -3);
    }

    Chord ChordAt(int bar, int eighth)
    {
        var chords = _tune.Bars[bar].Bar.Chords;
        return chords[eighth * chords.Length / (_tune.Beats * 2)];
    }

    double Time(int bar, int eighth)
    {
        double beats = eighth / 2 + eighth % 2 * _tune.Swing;
        return _starts[bar] + (_starts[bar + 1] - _starts[bar]) * beats / _tune.Beats;
    }

    double Human(int bar, int eighth) => Time(bar, eighth) + _track.Any(0, .014);

    /// <summary>Returns the loudness within a phrase of four bars. It rises towards the middle, and the first note of a bar is a little louder.</summary>
    double Swell(int bar, int eighth) => .88 + .2 * Hump((bar % 4 + eighth / (_tune.Beats * 2.0)) / 4) + (eighth == 0 ? .04 : 0);
}
