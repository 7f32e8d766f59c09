using static Corvane.Bake.Sounds.Instruments;
using static Corvane.Bake.Sounds.Noises;
using static Corvane.Bake.Sounds.Track;

namespace Corvane.Bake.Sounds;

/// <summary>All short sounds of the game.</summary>
static class Effects
{
    public static IEnumerable<Effect> All => [.. Interface, .. Work, .. Animals, .. Town];

    static IEnumerable<Effect> Interface =>
    [
        new("tap", .12, .5, 0, track =>
        {
            track.Tone(0, 720, .8, [new(1, 1, .018), new(2.7, .3, .008)], .001, glide: -5, length: .1);
            track.Noise(0, .012, .3, time => 1 - time, _ => 3200, 1);
        }),
        new("open", .32, .5, .06, track =>
        {
            track.Noise(0, .16, .25, Hump, time => Between(700, 3600, time), 1.5);
            track.Tone(.02, 360, .6, [new(1, 1, .09), new(2, .15, .05)], .006, glide: 14, length: .16);
        }),
        new("close", .3, .45, .06, track =>
        {
            track.Noise(0, .15, .22, Hump, time => Between(3200, 600, time), 1.5);
            track.Tone(0, 720, .55, [new(1, 1, .08), new(2, .15, .05)], .006, glide: -14, length: .16);
        }),
        new("error", .5, .55, .05, track =>
        {
            track.Tone(0, Hertz(58), .7, [new(1, 1, .12), new(2, .4, .08), new(3, .2, .05)], .004);
            track.Tone(.13, Hertz(54), .8, [new(1, 1, .16), new(2, .4, .1), new(3, .2, .06)], .004);
        }),
        new("coins", .9, .7, .1, track =>
        {
            double[] moments = [0, .055, .1, .17, .26];
            for (int i = 0; i < moments.Length; i++)
                track.Tone(moments[i], 2050 * Math.Pow(2, i * 2 % 5 / 8.0), .5 - i * .05, Coin, .001, (i % 3 - 1) * .3);
        }),
        new("gems", .9, .55, .2, track =>
        {
            for (int i = 0; i < 4; i++) track.Tone(i * .06, Hertz(88 + i * 4), .4, Bell, .001, i * .2 - .3);
        }),
        new("levelUp", 2.6, .85, .22, LevelUp),
        new("quest", 1.5, .75, .18, track =>
        {
            int[] keys = [72, 76, 79, 84];
            for (int i = 0; i < keys.Length; i++)
            {
                track.Tone(i * .09, Hertz(keys[i]), .5, Marimba);
                track.Tone(i * .09, Hertz(keys[i] + 12), .16, Bell);
            }
        }),
        new("unlock", .9, .65, .15, track =>
        {
            track.Tone(0, 1400, .4, Wood, .001);
            track.Tone(.09, 1900, .5, Wood, .001);
            track.Tone(.16, Hertz(79), .4, Kalimba);
            track.Tone(.24, Hertz(86), .4, Kalimba);
        }),
        new("page", .35, .35, 0, track => track.Noise(0, .3, .5, time => Hump(time) * (.6 + .4 * Math.Sin(time * 40)), time => Between(1700, 3400, time), 2.2)),
        new("pop", .2, .55, .03, track => track.Tone(0, 300, .8, Drop, .003, glide: 16, length: .09)),
        new("type", .06, .25, 0, track => track.Tone(0, 900, .6, [new(1, 1, .012)], .001, glide: 3, length: .05)),
        new("gift", 1.3, .7, .2, track =>
        {
            track.Noise(0, .25, .25, time => 1 - time, time => Between(3000, 6500, time), 1.5);
            for (int i = 0; i < 7; i++) track.Tone(.1 + i * .05, Hertz(79 + i * 3 % 14), .25, Bell, .001, i * .25 - .75);
        }),
    ];

    static IEnumerable<Effect> Work =>
    [
        new("plant", .45, .65, .05, track =>
        {
            track.Noise(0, .14, .6, time => Math.Pow(1 - time, 3), time => Between(700, 260, time));
            track.Tone(0, 170, .6, Drop, .002, glide: -9, length: .2);
            track.Tone(.1, Hertz(72), .25, Marimba);
        }),
        new("harvest", .7, .75, .12, track =>
        {
            track.Noise(0, .16, .5, time => Math.Pow(1 - time, 2) * Math.Min(1, time * 20), time => Between(1800, 5200, time), 1.6);
            track.Tone(.05, Hertz(76), .6, Marimba);
            track.Tone(.12, Hertz(81), .7, Marimba);
            track.Tone(.12, Hertz(93), .12, Kalimba);
        }),
        new("collect", .55, .65, .1, track =>
        {
            track.Tone(0, Hertz(79), .6, Marimba);
            track.Tone(.07, Hertz(84), .7, Marimba);
        }),
        new("feed", .6, .55, .04, track =>
        {
            for (int i = 0; i < 9; i++)
                track.Noise(i * .055, .05, .45, time => Math.Pow(1 - time, 2), _ => 1500 + i * 517 % 1600, 1.6, i % 3 * .3 - .3);
        }),
        new("water", 1.2, .6, .08, track =>
        {
            track.Noise(0, 1.1, .28, time => Math.Min(1, time * 6) * Math.Min(1, (1 - time) * 3), time => 1500 + 500 * Math.Sin(time * 31), 1.2);
            Bubbles(track, 34, .95);
        }),
        new("build", .9, .75, .12, track =>
        {
            for (int i = 0; i < 3; i++) Knock(track, i * .2, 310 + i * 25);
            track.Tone(.6, Hertz(84), .35, Kalimba);
        }),
        new("built", 1.6, .8, .18, track =>
        {
            Knock(track, 0, 300);
            int[] keys = [67, 71, 74, 79];
            for (int i = 0; i < keys.Length; i++) track.Tone(.14 + i * .08, Hertz(keys[i]), .45, Brass, .01, length: i == 3 ? .9 : .3);
            track.Tone(.45, Hertz(91), .2, Bell);
        }),
        new("saw", .9, .55, .05, track =>
        {
            for (int i = 0; i < 2; i++)
                track.Noise(i * .42, .38, .8, time => Hump(time) * (.55 + .45 * Math.Sin(time * 190)), time => i == 0 ? Between(900, 1700, time) : Between(1700, 900, time), 3);
        }),
        new("chop", .4, .7, .08, track =>
        {
            Knock(track, 0, 190);
            track.Noise(.02, .2, .3, time => Math.Pow(1 - time, 2), _ => 1200, 1);
        }),
        new("machine", 1.6, .45, .05, track =>
        {
            for (int i = 0; i < 4; i++)
            {
                Knock(track, i * .4, i % 2 == 0 ? 150 : 190);
                track.Noise(i * .4 + .12, .2, .25, Hump, time => Between(500, 1500, time), 1.4);
            }
        }),
        new("sweep", .5, .45, .03, track => track.Noise(0, .42, .6, Hump, time => Between(1300, 2800, Hump(time)), 2)),
        new("oven", .9, .6, .1, track =>
        {
            track.Tone(0, 240, .5, Wood, .002);
            track.Noise(.05, .5, .3, time => Math.Pow(1 - time, 1.5), _ => 700, .9);
            track.Tone(.12, Hertz(88), .45, Bell);
        }),
    ];

    static IEnumerable<Effect> Animals =>
    [
        new("cow", 1.5, .8, .1, track => track.Voice(0, 1.35, 1,
            time => Curve(time, (0, 118), (.2, 165), (.6, 172), (1, 112)) * (1 + .006 * Math.Sin(time * 47)),
            time =>
            [
                new(Curve(time, (0, 240), (.25, 330), (.5, 560), (.8, 470), (1, 300)), 70, 1.2),
                new(Curve(time, (0, 700), (.35, 900), (.6, 1080), (1, 800)), 110, .7), new(2300, 220, .2),
            ],
            time => Math.Min(1, time * 7) * Math.Min(1, (1 - time) * 5), .08)),
        new("hen", 1, .7, .08, track =>
        {
            foreach (var (at, length, hertz) in (ReadOnlySpan<(double, double, double)>)[(0, .07, 420), (.15, .07, 430), (.29, .07, 415), (.44, .32, 520)])
                Cluck(track, at, length, hertz);
        }),
        new("duck", .8, .65, .06, track =>
        {
            for (int i = 0; i < 2; i++)
                track.Voice(i * .3, .2, 1, time => Between(300, 230, time), time => [new(Between(950, 800, time), 120, 1), new(1750, 200, .9), new(2900, 300, .4)],
                    time => Math.Min(1, time * 14) * Math.Pow(1 - time, .7), .3);
        }),
        new("pig", .9, .7, .06, track =>
        {
            foreach (var (at, length) in (ReadOnlySpan<(double, double)>)[(0, .22), (.3, .16), (.5, .3)])
                track.Voice(at, length, 1, time => 95 + 45 * Hump(time), time => [new(420 + 160 * Hump(time), 110, 1), new(1250, 200, .8), new(2600, 400, .3)],
                    time => Hump(time) * (.6 + .4 * Math.Sin(time * 60)), .9);
        }),
        new("lama", 1.2, .55, .1, track => track.Voice(0, 1, 1,
            time => Curve(time, (0, 270), (.3, 330), (1, 240)) * (1 + .02 * Math.Sin(time * 58)),
            _ => [new(380, 90, 1.2), new(1050, 160, .4), new(2500, 300, .1)], time => Math.Min(1, time * 5) * Math.Min(1, (1 - time) * 3), .06)),
        new("dog", .7, .75, .08, track =>
        {
            foreach (double at in (ReadOnlySpan<double>)[0, .3])
                track.Voice(at, .17, 1, time => Curve(time, (0, 300), (.25, 480), (1, 260)), time => [new(Between(650, 950, Hump(time)), 130, 1.2), new(1600, 200, .7), new(2900, 350, .3)],
                    time => Math.Min(1, time * 16) * Math.Pow(1 - time, .8), .4);
        }),
        new("cat", 1, .6, .08, track => track.Voice(0, .8, 1,
            time => Curve(time, (0, 420), (.3, 640), (1, 430)),
            time => [new(Curve(time, (0, 400), (.4, 950), (1, 600)), 100, 1), new(Curve(time, (0, 2300), (.5, 1500), (1, 1000)), 160, .7), new(3300, 300, .2)],
            time => Math.Min(1, time * 8) * Math.Min(1, (1 - time) * 3), .05)),
        new("bees", 1.6, .4, .04, track =>
        {
            for (int i = 0; i < 4; i++)
                track.Voice(0, 1.5, .5, time => (205 + i * 23) * (1 + .05 * Math.Sin(time * (9 + i * 4))), _ => [new(900, 300, 1), new(2200, 500, .5)],
                    time => Hump(time) * (.6 + .4 * Math.Sin(time * (7 + i * 3) + i)), .1);
        }),
        new("birds", 1.8, .45, .25, track =>
        {
            foreach (var (at, hertz) in (ReadOnlySpan<(double, double)>)[(0, 3100), (.14, 3500), (.28, 3100), (.8, 2700), (.92, 3300), (1.04, 2900)])
                track.Tone(at, hertz, .4, Flute, .01, .4, at < .5 ? 5 : -4, .09, .01);
        }),
    ];

    static IEnumerable<Effect> Town =>
    [
        new("shipBell", 2, .7, .2, track =>
        {
            track.Tone(0, Hertz(76), .7, Bell);
            track.Tone(.35, Hertz(76), .5, Bell);
        }),
        new("shipHorn", 1.8, .6, .25, track =>
        {
            foreach (int key in (ReadOnlySpan<int>)
                [41, 48]) track.Tone(0, Hertz(key), .5, [new(1, 1, 9), new(2, .7, 9), new(3, .5, 9), new(4, .3, 9), new(5, .2, 9)], .12, length: 1.3);
        }),
        new("plane", 2.4, .5, .05, track => track.Voice(0, 2.3, 1, time => Between(62, 108, time), _ => [new(240, 120, 1.2), new(620, 240, .6), new(1500, 500, .2)],
            time => Math.Min(1, time * 3) * Math.Min(1, (1 - time) * 3), .5)),
        new("engine", 2, .45, 0, track =>
        {
            // Each fades in while the other fades out.
            for (int i = 0; i < 2; i++)
                track.Voice(i, 2, 1, _ => 84, _ => [new(190, 110, 1.2), new(560, 240, .6), new(1400, 500, .15)], Hump, .4);
        }, Loops: true),
        new("carHorn", .5, .5, .08, track =>
        {
            foreach (double at in (ReadOnlySpan<double>)[0, .19])
                foreach (int key in (ReadOnlySpan<int>)[69, 73]) track.Tone(at, Hertz(key), .4, [new(1, 1, 9), new(2, .5, 9), new(3, .5, 9)], .008, length: .13);
        }),
        new("bicycleBell", 1, .5, .1, track =>
        {
            for (int i = 0; i < 6; i++) track.Tone(i * .045, 2350, .35, [new(1, 1, .3), new(1.51, .5, .2), new(2.7, .3, .1)], .001);
        }),
        new("schoolBell", 1.8, .55, .15, track =>
        {
            for (int i = 0; i < 16; i++) track.Tone(i * .075, i % 2 == 0 ? 1550 : 1720, .3, Coin, .001);
        }),
        new("doorBell", 1.2, .55, .15, track =>
        {
            track.Tone(0, Hertz(81), .6, Bell);
            track.Tone(.2, Hertz(77), .6, Bell);
        }),
        new("waves", 4, .35, .05, track => track.Noise(0, 3.9, .6, time => Math.Pow(Hump(time), 1.5), time => 320 + 600 * Hump(time), 1.8)),
        new("fountain", 2.5, .35, .05, track =>
        {
            track.Noise(0, 2.4, .25, time => Math.Min(1, time * 8) * Math.Min(1, (1 - time) * 8), _ => 3200, .8);
            Bubbles(track, 60, 2.2);
        }),
        new("applause", 2.2, .55, .15, track =>
        {
            for (int i = 0; i < 130; i++)
            {
                double at = track.Random.NextDouble() * 1.9, pan = track.Random.NextDouble() * 1.4 - .7, hertz = 900 + track.Random.NextDouble() * 1300;
                track.Noise(at, .03, .6 * (1 - at / 2.4), time => Math.Pow(1 - time, 2), _ => hertz, 1.3, pan);
            }
        }),
    ];

    static void LevelUp(Track track)
    {
        int[] fanfare = [67, 72, 76, 79, 84];
        for (int i = 0; i < fanfare.Length; i++)
        {
            track.Tone(i * .105, Hertz(fanfare[i]), .5, Brass, .012, (i - 2) * .2, length: i == 4 ? 1.5 : .35, vibrato: .004);
            track.Tone(i * .105, Hertz(fanfare[i] + 12), .22, Bell);
        }
        foreach (int key in (ReadOnlySpan<int>)[60, 67, 72, 76, 79])
            track.Tone(.42, Hertz(key), .3, [new(1, 1, .9), new(2, .5, .6), new(3, .3, .4), new(4, .15, .3)], .02, (key - 70) * .04, length: 1.7, vibrato: .003);
        int[] sparkle = [0, 4, 7, 12, 7];
        for (int i = 0; i < 10; i++)
            track.Tone(.55 + i * .07, Hertz(96 + sparkle[i % 5]), .07, Bell, .001, Math.Sin(i) * .7);
    }

    static void Knock(Track track, double at, double hertz)
    {
        track.Tone(at, hertz, .8, Wood, .001);
        track.Noise(at, .03, .5, time => Math.Pow(1 - time, 2), _ => 2600, 1.2);
    }

    static void Cluck(Track track, double at, double length, double hertz)
    {
        bool isLong = length > .1;
        track.Voice(at, length, 1,
            time => isLong ? Curve(time, (0, hertz), (.3, hertz * 1.75), (1, hertz * 1.1)) : Curve(time, (0, hertz * 1.15), (1, hertz * .8)),
            time => [new(Between(900, 1250, Hump(time)), 160, 1), new(Between(1900, 2500, Hump(time)), 260, .8), new(3600, 400, .3)],
            time => Math.Min(1, time * 12) * Math.Pow(1 - time, isLong ? .8 : .5), .35);
    }

    static void Bubbles(Track track, int count, double seconds)
    {
        for (int i = 0; i < count; i++)
            track.Tone(track.Random.NextDouble() * seconds, 420 + track.Random.NextDouble() * 900, .16 + track.Random.NextDouble() * .2, Drop, .004, track.Random.NextDouble() - .5, 7, .06);
    }
}
