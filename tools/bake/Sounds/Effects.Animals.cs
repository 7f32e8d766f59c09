/*
 * Describes each animal's voice as an Effect whose Play delegate runs when Record hands it a
 * track. Most voices combine a pitch curve, a list of formants and a loudness curve, all written
 * for a time from 0 to 1 across one call, while starts and lengths are in seconds. Dogs share Bark
 * and the hen uses Cluck, so changing either helper changes every call made through it. The birds
 * are whistled instead, and they read the take to vary their number of notes.
 */
using static Corvane.Bake.Sounds.Noises;

namespace Corvane.Bake.Sounds;

/// <summary>The voices of animals.</summary>
static partial class Effects
{
    /// <summary>
    /// Reading this builds new Effect objects, but no sound is made until Record calls their Play
    /// delegates.
    /// </summary>
    static IEnumerable<Effect> Animals =>
    [
        new("cow", -21, .08, track => track.Voice(0, 1.4, 1,
            time => Curve(time, (0, 118), (.2, 160), (.6, 168), (1, 108)) * (1 + .006 * Math.Sin(time * 47)),
            time =>
            [
                new(Curve(time, (0, 240), (.25, 330), (.5, 540), (.8, 460), (1, 300)), 80, 1),
                new(Curve(time, (0, 700), (.35, 900), (.6, 1060), (1, 800)), 120, .7), new(2300, 260, .25),
            ],
            time => Soft(time * 6) * Soft((1 - time) * 4), .08)),
        new("hen", -23, .05, track =>
        {
            // Three clucks of .07 s lead up to one of .3 s, which is long enough for Cluck to
            // choose its rising shape.
            foreach (var (at, length, hertz) in (ReadOnlySpan<(double, double, double)>)[(0, .07, 400), (.16, .07, 415), (.31, .07, 395), (.47, .3, 490)])
                Cluck(track, at, length, hertz);
        }, Takes: 2),
        new("duck", -23, .05, track =>
        {
            // The second quack starts at .29 s, so .09 s of silence follows the first.
            for (int i = 0; i < 2; i++)
                track.Voice(i * .29, .2, 1,
                    time => Between(270, 205, time),
                    time => [new(Between(900, 760, time), 140, 1), new(1650, 220, .8), new(2700, 340, .3)],
                    time => Soft(time * 10) * Math.Pow(1 - time, .7),
                    .3);
        }),
        new("pig", -23, .05, track =>
        {
            // The sine swings about 9.5 times per grunt whatever its length, so shorter grunts
            // flutter faster. It scales the loudness between .3 and 1.
            foreach (var (at, length) in (ReadOnlySpan<(double, double)>)[(0, .2), (.29, .15), (.49, .28)])
                track.Voice(at, length, 1, time => 88 + 38 * Hump(time), time => [new(380 + 140 * Hump(time), 120, 1), new(1150, 220, .7), new(2200, 420, .2)],
                    time => Hump(time) * (.65 + .35 * Math.Sin(time * 60)), .35);
        }),
        new("lama", -23, .08, track => track.Voice(0, 1, 1,
            time => Curve(time, (0, 235), (.3, 290), (1, 205)) * (1 + .02 * Math.Sin(time * 46)),
            _ => [new(420, 100, 1), new(1050, 170, .55), new(2350, 320, .15)], time => Soft(time * 5) * Soft((1 - time) * 3), .06)),
        new("dog", -21, .07, track =>
        {
            // With 250 Hz, Bark climbs to 400 Hz after a quarter of the bark and ends at 215 Hz.
            foreach (double at in (ReadOnlySpan<double>)[0, .31])
                Bark(track, at, .17, 250);
        }, Takes: 2),
        // The barks of an impatient dog are short, high and irregular.
        new("dogYap", -22, .07, track =>
        {
            // The pauses are .06 s and then .2 s, which makes the rhythm uneven.
            foreach (var (at, hertz) in (ReadOnlySpan<(double, double)>)[(0, 310), (.18, 335), (.5, 320)])
                Bark(track, at, .12, hertz);
        }),
        new("dogWoof", -21, .08, track => Bark(track, 0, .27, 185)),
        new("cat", -23, .07, track => track.Voice(0, .75, 1,
            time => Curve(time, (0, 400), (.3, 590), (1, 410)),
            time => [new(Curve(time, (0, 450), (.4, 980), (1, 620)), 110, 1), new(Curve(time, (0, 2100), (.5, 1550), (1, 1100)), 180, .6), new(3000, 340, .12)],
            time => Soft(time * 7) * Soft((1 - time) * 3), .05)),
        new("bees", -27, .03, track =>
        {
            // Four voices at 212, 225, 238 and 251 Hz are spread from left to right. Each wobbles
            // at its own rate, so they don't swell in step.
            for (int i = 0; i < 4; i++)
                track.Voice(0, 1.6, .5, time => (212 + i * 13) * (1 + .05 * Math.Sin(time * (9 + i * 4))), _ => [new(750, 300, 1), new(1500, 500, .4)],
                    time => Hump(time) * (.6 + .4 * Math.Sin(time * (7 + i * 3) + i)), .1, i * .4 - .6);
        }),
        new("birds", -24, .3, track =>
        {
            // A bird calls, and another one answers from a different direction.
            double call = track.Any(2050, 2350), answer = track.Any(1750, 1950);
            // Takes 0, 1 and 2 get three, four and three notes. Even the fourth ends at .52 s,
            // well before the answer at 1 s.
            for (int i = 0; i < 3 + track.Take % 2; i++)
                track.Blow(i * .15, call * (i % 2 == 0 ? 1 : 1.19), .07, .3, Blown.Whistle, .45, i % 2 == 0 ? 3 : -3);
            // The answer grows with the take, from two notes to four.
            for (int i = 0; i < 2 + track.Take; i++)
                track.Blow(1 + i * .19, answer, .1, .14, Blown.Whistle, -.5, -4);
        }, Takes: 3),
    ];

    /// <summary>Adds a bark, whose pitch rises and falls.</summary>
    /// <param name="at">The start of the bark, in seconds.</param>
    /// <param name="hertz">The pitch at the start.</param>
    static void Bark(Track track, double at, double length, double hertz) =>
        track.Voice(at, length, 1,
            time => hertz * Curve(time, (0, 1), (.25, 1.6), (1, .86)),
            time => [new(Between(560, 850, Hump(time)), 140, 1), new(1450, 220, .6), new(2600, 380, .2)],
            time => Soft(time * 12) * Math.Pow(1 - time, .8),
            .35);

    /// <summary>
    /// Adds one cluck, whose melody depends on its length.
    /// </summary>
    static void Cluck(Track track, double at, double length, double hertz)
    {
        // Up to .1 s a cluck just falls, so 400 Hz runs from 460 to 320. A longer one at 490 Hz
        // rises to 784 and sinks back to about 515.
        bool isLong = length > .1;
        track.Voice(at, length, 1,
            time => isLong ? Curve(time, (0, hertz), (.3, hertz * 1.6), (1, hertz * 1.05)) : Curve(time, (0, hertz * 1.15), (1, hertz * .8)),
            time => [new(Between(850, 1150, Hump(time)), 170, 1), new(Between(1750, 2200, Hump(time)), 280, .6), new(3200, 420, .12)],
            time => Soft(time * 9) * Math.Pow(1 - time, isLong ? .8 : .5), .3);
    }
}
