/*
 * Builds the effects of farming, crafting and machines by layering short wooden tones, filtered
 * noise and a few musical notes. A typical effect starts with the impact, follows with loose
 * debris placed by Scatter, and may end with notes as a reward. Some effects read the take as an
 * index into a list of keys, so those lists need an entry for every take. Knock is shared by the
 * two building sounds, and Bubbles also serves the fountain.
 */
using static Corvane.Bake.Sounds.Instruments;
using static Corvane.Bake.Sounds.Noises;
using static Corvane.Bake.Sounds.Track;

namespace Corvane.Bake.Sounds;

/// <summary>The sounds of work: soil, grain, water and wood.</summary>
static partial class Effects
{
    /// <summary>
    /// The delegates run once per recorded take, so random values drawn inside them are drawn anew
    /// for each recording.
    /// </summary>
    static IEnumerable<Effect> Work =>
    [
        new("plant", -23, .03, track =>
        {
            // A hand pats soft soil twice, and a few crumbs fall.
            foreach (double at in (ReadOnlySpan<double>)[0, .13])
            {
                // The negative glide lets the pitch of each pat sink, whereas the positive one in
                // Bubbles makes it rise.
                track.Tone(at, track.Any(165, 195), .4, Skin, .004, glide: -4, length: .12);
                // The noise darkens from 800 to 330 Hz along with the sinking tone.
                track.Noise(at, .12, 1.6, Burst(3), time => Between(800, 330, time), 1);
            }
            // The crumbs start at .15 s, just after the second pat at .13 s.
            Scatter(track, 8, .15, .32, at => track.Noise(at, .016, .7, Burst(2), _ => track.Any(700, 1700), 1.5));
        }, Takes: 3),
        new("harvest", -22, .08, track =>
        {
            // The stalks break, followed by two notes.
            ReadOnlySpan<int> first = [74, 76, 79, 71], second = [79, 81, 83, 79];
            // The snap comes first and is over by .05 s, so it doesn't cover the notes.
            track.Noise(0, .05, .5, Burst(2), _ => 1300, 1.6);
            Cloth(track, .02, .16, 900, 2300);
            // Both lists have four keys because there are four takes. A fifth take would need a
            // fifth key in each.
            track.Tone(.06, Hertz(first[track.Take]), .34, Marimba, length: .6);
            track.Tone(.14, Hertz(second[track.Take]), .4, Marimba, length: .7);
        }, Takes: 4),
        new("collect", -22, .08, track =>
        {
            // One key per take. The second note is five semitones higher, so take 0 plays 79 and
            // then 84.
            ReadOnlySpan<int> keys = [79, 81, 76];
            track.Tone(0, 210, .4, Board, .002);
            track.Tone(.03, Hertz(keys[track.Take]), .36, Kalimba, length: .7);
            track.Tone(.11, Hertz(keys[track.Take] + 5), .34, Kalimba, length: .7);
        }, Takes: 3),
        new("shutter", -25, .05, track =>
        {
            // The slats of a market stall's shutter click faster and faster. Then the shutter hits the wooden stall.
            for (int i = 0; i < 7; i++)
                track.Tone(.3 * Math.Sqrt(i / 7.0), track.Any(420, 560), .16 + i * .02, Wood, .001);
            // The square root puts the clicks at 0, .11, .16 and so on up to .28 s, with ever
            // smaller gaps. The hit at .31 s lands where the next click would be due.
            track.Tone(.31, 150, .6, Board, .002);
        }, Takes: 2),
        new("feed", -24, .04, track =>
        {
            // Grain falls into a wooden trough.
            Scatter(track, 90, 0, .75, at =>
                track.Noise(at, .016, track.Any(.3, 1) * Hump(at / .8), Burst(2), _ => track.Any(1000, 2800), 1.8, track.Any(-.4, .4)));
            // Fewer and softer wooden knocks lie under the grain, so that the trough can be heard.
            Scatter(track, 26, .05, .75, at => track.Tone(at, track.Any(360, 620), .05, Board, .001));
        }),
        new("basket", -26, .03, track =>
        {
            // The wicker creaks when the basket is lifted.
            Scatter(track, 16, 0, .3, at => track.Tone(at, track.Any(420, 900), track.Any(.15, .4), Wood, .002));
            // The rustle outlasts most of the creaks, until .28 s.
            Cloth(track, .04, .24, 800, 1500);
        }),
        new("water", -24, .05, track =>
        {
            // The sine moves the filter between 650 and 1150 Hz about five times, which makes the
            // stream gurgle.
            track.Noise(0, 1.1, .12, time => Soft(time * 6) * Soft((1 - time) * 3), time => 900 + 250 * Math.Sin(time * 31), .9);
            // The bubbles start within the first second, shortly before the stream has faded at
            // 1.1 s.
            Bubbles(track, 46, 1);
        }),
        new("build", -21, .08, track =>
        {
            // Each blow is shifted up by another 14 Hz, on top of a random pitch, so the three
            // blows lean upwards.
            for (int i = 0; i < 3; i++)
                Knock(track, i * .19, track.Any(235, 255) + i * 14);
        }),
        new("built", -18, .15, track =>
        {
            // One last hammer blow opens the little fanfare.
            Knock(track, 0, 240);
            // These are the notes D, G, B, D and G, a G major chord from low to high.
            int[] keys = [62, 67, 71, 74, 79];
            for (int i = 0; i < keys.Length; i++)
                track.Pluck(.14 + i * .06, Hertz(keys[i]), .36, Plucked.Guitar, i * .15 - .3);
            // The held notes enter at .4 s, right after the last string at .38 s, and repeat the
            // two highest keys of the chord.
            track.Blow(.4, Hertz(79), .5, .05, Blown.Clarinet);
            track.Blow(.4, Hertz(74), .5, .05, Blown.Clarinet);
            track.Tone(.4, Hertz(86), .2, Celesta);
        }),
        new("crate", -22, .06, track =>
        {
            // The crate lands with a low, loud thud, and a lighter one .05 s later sounds like its
            // other edge.
            track.Tone(0, 165, .7, Board, .002);
            track.Tone(.05, 240, .35, Board, .002);
            track.Noise(0, .08, .5, Burst(3), _ => 620, 1.2);
        }, Takes: 2),
        new("saw", -23, .04, track =>
        {
            for (int i = 0; i < 3; i++)
            {
                // The strokes alternate: the first and third rise from 720 to 1350 Hz, and the one
                // between them falls.
                bool pulls = i % 2 == 1;
                // Squaring the sine keeps it positive and doubles its rate, which gives about 19
                // teeth per stroke at loudness factors from .5 to 1.
                track.Noise(i * .3, .27, .6,
                    time => Hump(time) * (.5 + .5 * Math.Pow(Math.Sin(time * 60), 2)),
                    time => pulls ? Between(1250, 720, time) : Between(720, 1350, time),
                    2.2);
                // A steady low layer under each stroke stands for the body of the wood.
                track.Noise(i * .3, .27, .3, Hump, _ => 330, 3);
            }
        }),
        new("chop", -21, .07, track =>
        {
            track.Tone(0, 185, .8, Board, .002);
            track.Noise(0, .05, .6, Burst(2), _ => 800, 1.2);
            // Five chips fall after the blow.
            Scatter(track, 5, .04, .16, at => track.Tone(at, track.Any(420, 900), .25, Wood, .001));
        }, Takes: 3),
        new("machine", -25, .05, track =>
        {
            // Wooden wheels turn, with a belt running over them.
            for (int i = 0; i < 8; i++)
                track.Tone(i * .19, i % 2 == 0 ? 260 : 330, i % 4 == 0 ? .5 : .32, Board, .002, i % 2 * .3 - .15);
            // The belt spans the whole 1.6 s, while the last wheel beat starts at 1.33 s.
            track.Noise(0, 1.6, .22, time => Hump(time) * (.7 + .3 * Math.Sin(time * 53)), _ => 420, 1.4);
        }),
        new("machineStop", -25, .05, track =>
        {
            // The gaps grow from .17 to .22 and .29 s while pitch and loudness drop, so the last
            // beat is at about 212 Hz.
            foreach (double at in (ReadOnlySpan<double>)[0, .17, .39, .68])
                track.Tone(at, 300 - at * 130, .5 - at * .3, Board, .002);
            // The squared fade takes most of the loudness away early, as the belt slows down.
            track.Noise(0, .7, .2, time => Math.Pow(1 - time, 2), time => Between(420, 200, time), 1.4);
        }),
        new("sweep", -26, .03,
            track => track.Noise(0, .36, .5, time => Math.Pow(Hump(Math.Sqrt(time)), 1.5), time => Between(650, 1250, Hump(time)), 1),
            Takes: 2),
        new("oven", -21, .1, track =>
        {
            track.Tone(0, 165, .7, Board, .003);
            track.Noise(.04, .6, .25, time => Soft(time * 8) * Math.Pow(1 - time, 2), _ => 620, .9);
            // The two notes start .01 s apart, so they are heard as one chime.
            track.Tone(.16, Hertz(86), .26, Celesta);
            track.Tone(.17, Hertz(91), .1, Celesta);
        }),
    ];

    /// <summary>Adds the sound of a hammer that hits a wooden beam.</summary>
    static void Knock(Track track, double at, double hertz)
    {
        // The three layers start together and blend into one blow. A beam at 240 Hz gets its hard
        // click at 744 Hz.
        track.Tone(at, hertz, .8, Board, .001);
        track.Tone(at, hertz * 3.1, .25, Wood, .001);
        track.Noise(at, .03, .3, Burst(2), _ => 1500, 1.2);
    }

    /// <summary>Adds the sounds of bubbles, whose pitch rises.</summary>
    static void Bubbles(Track track, int count, double seconds) =>
        Scatter(track, count, 0, seconds, at =>
            track.Tone(at, track.Any(380, 1150), track.Any(.1, .34), Drop, .004, track.Any(-.5, .5), 6, track.Any(.04, .08)));
}
