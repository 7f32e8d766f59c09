/*
 * Collects the effects of every group into All and defines those of screens and rewards. Each
 * effect is a recipe: Effect.Record creates a track, Play adds layers to it, and the echo and
 * final loudness follow. The recipes mix wooden clicks, rustling noise and tuned notes, with
 * starts in seconds and curves over a time from 0 to 1. Cloth and Scatter are the helpers that the
 * other groups use too, so a change to them is heard far beyond this group.
 */
using static Corvane.Bake.Sounds.Instruments;
using static Corvane.Bake.Sounds.Noises;
using static Corvane.Bake.Sounds.Track;

namespace Corvane.Bake.Sounds;

/// <summary>All short sounds of the game. This file contains those of screens and rewards, which sound like wood, paper and small bells.</summary>
static partial class Effects
{
    /// <summary>
    /// A new group has to be added here to be included. Each name is also the name of a file, so
    /// names must differ across the groups.
    /// </summary>
    public static IEnumerable<Effect> All => [.. Interface, .. Rewards, .. Work, .. Animals, .. Town];

    /// <summary>
    /// These sounds are heard often, so they are quieter than the rewards: from -29 to -23, against
    /// -22 to -16.
    /// </summary>
    static IEnumerable<Effect> Interface =>
    [
        new("tap", -25, 0, track =>
        {
            // The click varies in pitch between takes, while the soft thump below stays at 230 Hz.
            track.Tone(0, track.Any(640, 720), .7, Wood, .001);
            track.Tone(0, 230, .35, Skin, .002, length: .08);
        }, Takes: 3),
        new("open", -25, .06, track =>
        {
            // Noise and knocks both rise here. The close sound mirrors this with falling ones, so
            // the two are heard as a pair.
            Cloth(track, 0, .2, 700, 1900);
            track.Tone(.04, 290, .4, Board, .002);
            track.Tone(.12, 390, .45, Board, .002);
        }),
        new("close", -26, .04, track =>
        {
            // The rustle sinks from 1700 to 500 Hz, and the knocks fall from 330 to 235 Hz.
            Cloth(track, 0, .2, 1700, 500);
            track.Tone(.02, 330, .3, Board, .002);
            track.Tone(.12, 235, .45, Board, .002);
        }),
        new("error", -24, .04, track =>
        {
            // The tune drops five semitones, and its second note is longer, which sounds like a
            // refusal.
            track.Tone(0, Hertz(67), .5, Marimba, length: .16);
            track.Tone(.14, Hertz(62), .6, Marimba, length: .4);
            // A dull knock falls together with the second note and stresses it.
            track.Tone(.14, 150, .3, Board);
        }),
        new("pop", -27, .03, track => track.Tone(0, track.Any(380, 470), .8, Drop, .004, glide: 14, length: .1), Takes: 3),
        new("page", -25, 0, track =>
        {
            Cloth(track, 0, .24, 900, 1800);
            // The nine crackles start while the rustle of .24 s still lasts.
            Scatter(track, 9, .02, .2, at => track.Noise(at, .012, .3, Burst(2), _ => track.Any(1300, 2900), 1.5));
        }, Takes: 3),
        new("pageBack", -27, 0, track => Cloth(track, 0, .18, 1700, 700), Takes: 2),
        new("type", -28, 0, track =>
        {
            track.Tone(0, track.Any(820, 1050), .5, Wood, .001);
            // The key hits bottom .012 s after the click, too soon to be heard as a second stroke.
            track.Tone(.012, track.Any(300, 350), .4, Board, .001, length: .05);
        }, Takes: 4),
        new("clock", -29, 0, track =>
        {
            // Tick and tock are .5 s apart in a loop of 1 s, so the step across the seam is just
            // as long. Moving either one or changing the loop would make the clock limp.
            track.Tone(0, 1250, .5, Wood, .001);
            track.Tone(.5, 940, .32, Wood, .001);
        }, Loop: 1),
        new("snip", -23, .05, track =>
        {
            // The blades' noise rises in pitch and breaks off in its last eighth. The click at
            // .115 s meets that end, so both times belong together.
            track.Noise(0, .12, .4, time => Soft(time) * Soft((1 - time) * 8), time => Between(1500, 2900, time), 3);
            track.Tone(.115, 1150, .4, Wood, .001);
        }),
        new("stamp", -23, .05, track =>
        {
            track.Tone(0, 130, .8, Board, .002);
            track.Noise(.005, .07, .3, Burst(3), _ => 900, 1);
            // The paper moves after the thud and its noise have passed.
            Cloth(track, .16, .14, 1400, 2200);
        }),
        new("letter", -25, .04, track =>
        {
            Cloth(track, 0, .3, 1000, 2400);
            Scatter(track, 14, .05, .35, at => track.Noise(at, .014, .35, Burst(2), _ => track.Any(1500, 3200), 1.5));
            // The letter lands at .42 s, after the rustle and the last crackle have started and
            // the paper is at rest.
            track.Tone(.42, 240, .4, Board);
        }),
    ];

    /// <summary>
    /// Louder than the screen sounds, and usually built as a noise or click followed by a rising
    /// chord.
    /// </summary>
    static IEnumerable<Effect> Rewards =>
    [
        new("coins", -22, .05, track =>
        {
            // A few coins fall into a wooden box.
            for (int i = 0; i < 4; i++)
            {
                // The delay is stored because the coin and the box have to sound at the same
                // moment. It is at most .03 s, below the spacing of .062 s, so the coins stay in
                // order.
                double at = i * .062 + track.Any(0, .03);
                track.Tone(at, track.Any(1380, 2050), .34 - i * .04, Coin, .0015, track.Any(-.3, .3));
                track.Tone(at, track.Any(300, 380), .22, Board, .002);
            }
        }, Takes: 4),
        new("gems", -22, .14, track =>
        {
            // B, D, F sharp and B form a B minor chord, spread from left to right.
            int[] keys = [83, 86, 90, 95];
            for (int i = 0; i < keys.Length; i++)
                track.Tone(i * .055, Hertz(keys[i]), .3, Glass, .002, i * .2 - .3);
        }),
        new("quest", -18, .16, track =>
        {
            // A G major chord. The bells at .34 s come exactly one step of .085 s after the last
            // string.
            int[] keys = [67, 71, 74, 79];
            for (int i = 0; i < keys.Length; i++)
                track.Pluck(i * .085, Hertz(keys[i]), .4, Plucked.Harp, i * .12 - .2);
            track.Tone(.34, Hertz(86), .3, Celesta);
            track.Tone(.34, Hertz(83), .2, Celesta);
        }),
        new("unlock", -20, .1, track =>
        {
            // The latch clicks, the bolt moves, and two notes a fifth apart follow.
            track.Tone(0, 480, .5, Wood, .001);
            track.Tone(.1, 330, .7, Board, .001);
            track.Tone(.2, Hertz(79), .3, Kalimba);
            track.Tone(.29, Hertz(86), .32, Kalimba);
        }),
        new("gift", -19, .18, track =>
        {
            Cloth(track, 0, .3, 900, 2200);
            // These are D, G and A over several octaves, which is Dsus4. The last string comes at
            // .46 s, and the bell tops it at .54 s.
            int[] keys = [62, 67, 69, 74, 79, 81, 86];
            for (int i = 0; i < keys.Length; i++)
                track.Pluck(.16 + i * .05, Hertz(keys[i]), .3, Plucked.Harp, i * .12 - .36);
            track.Tone(.54, Hertz(91), .2, Celesta);
        }),
        new("levelUp", -16, .2, LevelUp),
        new("ribbon", -21, .12, track =>
        {
            // The scissors close, the ribbon falls, and a little bell rings.
            track.Noise(0, .16, .4, time => Soft(time) * Soft((1 - time) * 8), time => Between(1500, 2900, time), 3);
            // As in the snip sound, the click has to meet the end of the blades' noise, here at
            // .16 s.
            track.Tone(.155, 1150, .4, Wood, .001);
            Cloth(track, .22, .45, 1500, 500);
            track.Tone(.34, Hertz(79), .3, Celesta);
            track.Tone(.46, Hertz(83), .3, Celesta);
        }),
        new("lantern", -20, .2, track =>
        {
            // A match is struck, the flame catches, and the lantern starts to glow.
            track.Noise(0, .2, .22, time => Soft(time * 5) * Math.Pow(1 - time, 2), time => Between(2600, 1400, time), 1.1);
            // The flame starts before the match has faded. The square root reaches .5 after a
            // quarter of the time, so the flame flares up early and dies down slowly.
            track.Noise(.14, .6, .6, time => Hump(Math.Sqrt(time)), time => Between(240, 420, Hump(time)), 1.2);
            Scatter(track, 7, .3, .6, at => track.Noise(at, .01, .14, Burst(2), _ => track.Any(900, 2200), 1.5));
            track.Tone(.34, Hertz(65), .16, Vibraphone, .02);
            track.Tone(.34, Hertz(77), .3, Celesta, .006);
            track.Tone(.46, Hertz(84), .16, Celesta, .006);
        }),
        new("lanternCall", -18, .24, track =>
        {
            (int Key, double Beat)[] call = [(65, 0), (67, .5), (69, 1), (72, 2), (74, 4), (72, 5), (77, 6)];
            // A beat lasts .42 s, so the last note at beat 6 comes at 2.52 s.
            foreach (var (key, beat) in call)
            {
                // The bell doubles the harp an octave higher.
                track.Tone(beat * .42, Hertz(key + 12), .24, Celesta);
                track.Pluck(beat * .42, Hertz(key), .22, Plucked.Harp, -.2);
            }
            // F, C and A complete an F major chord under the last note. Its beat is repeated here,
            // so a change to the tempo or the tune must be made here as well.
            foreach (int key in (ReadOnlySpan<int>)[53, 60, 69])
                track.Pluck(6 * .42, Hertz(key), .2, Plucked.Harp, .2);
        }),
    ];

    /// <summary>Adds a short fanfare for several instruments.</summary>
    static void LevelUp(Track track)
    {
        (int Key, double At, double Length)[] tune = [(67, 0, .13), (72, .15, .13), (76, .3, .13), (79, .45, .3), (76, .78, .12), (79, .93, 1.1)];
        // The clarinet carries the tune, with brass an octave below and a bell an octave above.
        foreach (var (key, at, length) in tune)
        {
            track.Blow(at, Hertz(key), length, .12, Blown.Clarinet, -.1);
            track.Blow(at, Hertz(key - 12), length, .06, Blown.Brass, .15);
            track.Tone(at, Hertz(key + 12), .12, Celesta, pan: .2);
        }
        // Bass and drum mark the notes of the tune that start at these times, so the two lists
        // must agree.
        foreach (double at in (ReadOnlySpan<double>)[0, .45, .93])
        {
            // The bass plays C, then G at .45, then C. The comparison is exact because both sides
            // are the same literal, so a new time must be entered in both places.
            track.Pluck(at, Hertz(at == .45 ? 43 : 48), .4, Plucked.Bass);
            // Here 76 is a frequency in hertz, not a piano key.
            track.Tone(at, 76, .3, Skin, .004);
        }
        // A C major chord sweeps up and from left to right under the last note. Its ninth string
        // comes at 1.29 s, while that note lasts until 2.03 s.
        int[] chord = [60, 64, 67, 72, 76, 79, 84, 88, 91];
        for (int i = 0; i < chord.Length; i++)
            track.Pluck(.93 + i * .045, Hertz(chord[i]), .2, Plucked.Harp, i * .14 - .56);
        track.Noise(.9, .9, .05, time => Math.Pow(1 - time, 2) * Soft(time * 9), _ => 4800, .8);
    }

    /// <summary>Adds the rustling of cloth or paper.</summary>
    /// <param name="from">The pitch at the start, in hertz.</param>
    /// <param name="to">The pitch at the end, in hertz.</param>
    static void Cloth(Track track, double at, double length, double from, double to)
    {
        // Drawn once per call, so the rustle flutters evenly. The sine makes five to seven swings
        // over the whole length, so a longer rustle flutters more slowly.
        double speed = track.Any(30, 45);
        track.Noise(at, length, .8, time => Hump(Math.Sqrt(time)) * (.75 + .25 * Math.Sin(time * speed)), time => Between(from, to, time), 1.1);
    }

    /// <summary>Plays a small sound several times, at irregular intervals.</summary>
    /// <param name="from">The start of the first interval, in seconds.</param>
    /// <param name="to">The end of the last interval, in seconds.</param>
    /// <param name="play">Adds one sound at the given time.</param>
    static void Scatter(Track track, int count, double from, double to, Action<double> play)
    {
        // The span is cut into equal slots with one random start in each, which avoids gaps and
        // clusters and keeps the order. With 9 sounds from .02 to .2, slot 3 and a draw of .5 give
        // .09 s. A sound may still ring past the end, and a count of 0 adds nothing.
        for (int i = 0; i < count; i++)
            play(from + (to - from) * (i + track.Any(0, 1)) / count);
    }
}
