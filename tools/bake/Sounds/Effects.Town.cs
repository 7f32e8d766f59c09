/*
 * Builds the effects of the river, traffic, bells, weather and people from tones, blown notes,
 * voices and noise. Single events are placed at fixed seconds, while dense ones such as rain,
 * applause and the crowd are spread by Scatter. The continuous sounds give a Loop length, and
 * their layers overlap across its end, so layer lengths, starts and Loop have to be changed
 * together. Hello and Hum hold the voices that several takes or layers share.
 */
using static Corvane.Bake.Sounds.Instruments;
using static Corvane.Bake.Sounds.Noises;
using static Corvane.Bake.Sounds.Track;

namespace Corvane.Bake.Sounds;

/// <summary>The sounds of the river, the streets and the people in the town.</summary>
static partial class Effects
{
    /// <summary>
    /// The numbers after each name are the loudness of the finished sound and of its echo. Levels
    /// inside Play balance the layers against each other.
    /// </summary>
    static IEnumerable<Effect> Town =>
    [
        new("shipBell", -20, .18, track =>
        {
            // Both strokes have the same pitch, and the second is a little softer.
            track.Tone(0, Hertz(79), .5, Bell, .002);
            track.Tone(.38, Hertz(79), .42, Bell, .002);
        }),
        new("shipHorn", -20, .3, track =>
        {
            // Keys 45 and 52 are seven semitones apart, a fifth. The second horn enters .02 s
            // later on the other side, so the two are heard as separate pipes.
            track.Blow(0, Hertz(45), 1.2, .2, Blown.Horn, -.1);
            track.Blow(.02, Hertz(52), 1.2, .16, Blown.Horn, .1);
        }),
        new("plane", -22, .05, track =>
        {
            // The fast sine makes about 51 swings in 2.6 s, or 20 a second, and moves the loudness
            // between .6 and 1 like a propeller.
            track.Voice(0, 2.6, 1, time => Between(84, 138, Soft(time)), _ => [new(210, 90, 1), new(430, 160, .8), new(900, 400, .3)],
                time => Soft(time * 3) * Soft((1 - time) * 2.5) * (.8 + .2 * Math.Sin(time * 320)), .1);
            // The rush of air ends at 2.5 s, just before the voice does.
            track.Noise(.3, 2.2, .2, Hump, time => Between(350, 900, time), .9);
        }),
        new("engine", -25, 0, track => Hum(track, 112, [new(230, 100, 1), new(450, 180, .7), new(1100, 420, .2)], .1), Loop: 2),
        new("rush", -26, 0, track =>
        {
            // Each noise is as long as the loop and starts half a loop after the other, so one
            // swells while the other fades, even across the seam.
            for (int i = 0; i < 2; i++)
                track.Noise(i, 2, .5, Hump, time => 900 + 250 * Math.Sin(time * 9 + i), .9, i * .5 - .25);
        }, Loop: 2),
        new("scooter", -23, .04, track =>
        {
            // This is a small engine with one cylinder, which passes by.
            track.Voice(0, 2.4, 1, time => Curve(time, (0, 74), (.4, 118), (.47, 92), (1, 132)), _ => [new(340, 80, 1), new(820, 130, .8), new(1750, 300, .3)],
                time => Soft(time * 3) * Soft((1 - time) * 2), .12);
        }),
        new("carHorn", -23, .08, track =>
        {
            // Keys 64 and 68 sound together as a major third, in two honks with .1 s between them.
            foreach (double at in (ReadOnlySpan<double>)[0, .2])
                foreach (int key in (ReadOnlySpan<int>)[64, 68])
                    track.Blow(at, Hertz(key), .1, .12, Blown.Brass);
        }),
        new("bicycleBell", -25, .08, track =>
        {
            // The division i / 4 is a whole number, 0 for the first four strokes and 1 for the
            // last three. Stroke 3 comes at .144 s and stroke 4 at .312 s, which leaves a pause
            // between two rings.
            for (int i = 0; i < 7; i++)
                track.Tone(i * .048 + i / 4 * .12, 1560, .26, Glass, .001);
        }),
        new("schoolBell", -23, .12, track =>
        {
            // The random delay of up to .02 s is far below the spacing of .15 s, so the strokes
            // keep their order.
            for (int i = 0; i < 9; i++)
                track.Tone(i * .15 + track.Any(0, .02), i % 2 == 0 ? 880 : 932, .3, Bell, .002);
        }),
        new("doorBell", -23, .12, track =>
        {
            // The second note is four semitones lower, the usual falling third.
            track.Tone(0, Hertz(79), .4, Celesta);
            track.Tone(.26, Hertz(75), .42, Celesta);
        }),
        new("waves", -28, .05, track =>
        {
            // The smaller wave below runs from .7 to 3.7 s, so it begins and ends inside this one.
            track.Noise(0, 4, .6, time => Math.Pow(Hump(time), 1.5), time => 300 + 480 * Hump(time), .9, -.2);
            track.Noise(.7, 3, .25, time => Math.Pow(Hump(time), 2), time => 700 + 700 * Hump(time), .9, .3);
        }),
        new("fountain", -28, .05, track =>
        {
            // The noises start half a loop apart and last a whole loop, which hides the seam.
            for (int i = 0; i < 2; i++)
                track.Noise(i * 1.5, 3, .12, Hump, _ => 1500, .7, i * .6 - .3);
            // At 110 bubbles in 3 s, one starts in each slot of about .027 s, up to the end of the
            // loop.
            Bubbles(track, 110, 3);
        }, Loop: 3),
        new("rain", -27, .05, track =>
        {
            // As in the fountain, two noises of loop length take turns, here 2 s apart.
            for (int i = 0; i < 2; i++)
                track.Noise(i * 2, 4, .35, Hump, _ => 2600, .6, i * .4 - .2);
            // These are single drops on leaves and roofs.
            Scatter(track, 130, 0, 4, at => track.Noise(at, .02, track.Any(.1, .35), Burst(3), _ => 1900, 1.6, track.Any(-.8, .8)));
        }, Loop: 4),
        new("applause", -22, .15, track => Scatter(track, 190, 0, 2.4, at =>
        {
            // Drawn outside the lambda, so that one clap keeps its pitch however often the lambda
            // is called.
            double hertz = track.Any(650, 1500);
            // Here at is in seconds: the applause swells during the first .25 s and thins out from
            // 1.2 s on.
            track.Noise(at, .035, track.Any(.3, .7) * Soft(at * 4) * Soft((2.6 - at) / 1.4), Burst(2), _ => hertz, 1.6, track.Any(-.7, .7));
        })),
        new("helloHigh", -24, .08, track => Hello(track, track.Any(232, 268), 1.12), Takes: 3),
        new("helloLow", -24, .08, track => Hello(track, track.Any(118, 138), .94), Takes: 3),
        new("crowd", -29, .25, track =>
        {
            // Many people talk at the same time, so none can be understood.
            for (int person = 0; person < 11; person++)
            {
                // Pitch and direction are drawn once per person, so each speaker stays
                // recognizable in all syllables. Six people have low voices and five have high
                // ones.
                double pitch = person % 2 == 0 ? track.Any(95, 135) : track.Any(170, 225), pan = track.Any(-.7, .7);
                // Each of the 16 syllables gets a slot of .375 s.
                Scatter(track, 16, 0, 6, at =>
                {
                    // Vowel and melody are drawn for each syllable, but stay fixed while it
                    // sounds.
                    double open = track.Any(330, 680), front = track.Any(900, 1700), melody = track.Any(.88, 1.14);
                    track.Voice(at, track.Any(.14, .3), track.Any(.2, .6),
                        time => pitch * (melody - .1 * time),
                        _ => [new(open, 90, 1), new(front, 130, .4)],
                        Hump, .1, pan);
                });
            }
        }, Loop: 6),
    ];

    /// <summary>Adds a cheerful greeting with two syllables, of which the second is higher and longer.</summary>
    /// <param name="pitch">The pitch of the voice, in hertz.</param>
    /// <param name="mouth">The factor for the frequencies of the formants. It is larger for small people.</param>
    static void Hello(Track track, double pitch, double mouth)
    {
        // For a pitch of 250 Hz, this syllable rises from 250 to 275 Hz.
        track.Voice(0, .12, .7, time => pitch * Between(1, 1.1, time), _ => [new(540 * mouth, 110, 1), new(1780 * mouth, 200, .5), new(2600 * mouth, 300, .15)],
            time => Soft(time * 6) * Soft((1 - time) * 5), .14);
        // It starts exactly where the first syllable ends. At 250 Hz it goes from 305 up to 355
        // and down to 260.
        track.Voice(.12, .3, 1, time => pitch * Curve(time, (0, 1.22), (.35, 1.42), (1, 1.04)),
            time => [new(Between(540, 450, time) * mouth, 100, 1), new(Between(1150, 850, time) * mouth, 150, .5), new(2550 * mouth, 300, .12)],
            time => Soft(time * 9) * Soft((1 - time) * 2.5), .08);
    }

    /// <summary>Adds a continuous hum to a track that repeats. It consists of two voices: one fades in while the other fades out.</summary>
    static void Hum(Track track, double hertz, Formant[] body, double breath)
    {
        // The voices start at 0 and 1 s and last 2 s, which fits a loop of 2 s. The second runs 1
        // s past the end and has to continue at the start, where the first is still fading in.
        for (int i = 0; i < 2; i++)
            track.Voice(i, 2, 1, _ => hertz, _ => body, Hump, breath);
    }
}
