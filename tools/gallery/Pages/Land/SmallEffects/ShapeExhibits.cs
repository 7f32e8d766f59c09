/*
 * Builds three exhibits side by side, each in a Diorama of its own: a wall along five points, two
 * curves with their crossing, and three flight paths. Create starts all three and hands back the
 * finished array. Each method fills its scene first and then wraps it into an Exhibit, partly with
 * a button or sliders. The callbacks of those controls work on captured local variables, so the
 * state of an exhibit lives in its closures and not in the class.
 */
namespace Corvane.Gallery;

/// <summary>Presents components for lines through a few points: a wall, curves, and the paths of flying objects.</summary>
static class ShapeExhibits
{
    /// <summary>
    /// WhenAll keeps the order of its arguments, so the wall comes first whichever task ends first.
    /// </summary>
    public static Task<Exhibit[]> Create() => Task.WhenAll(Wall(), Curves(), Throws());

    static async Task<Exhibit> Wall()
    {
        var site = new Diorama(3.6f, .3f);
        var stripes = site.Own(new Material(Shader.Model));
        stripes.Values.Set("_MainTex", site.Own(Stripes()));
        await site.PlaceModel("hollowStump");
        // Null until the first Build. Afterwards it refers to the wall that stands at present,
        // from which the button reads isLoop to build the opposite.
        BiohazardWall? wall = null;
        Build(isLoop: true);
        return new("BiohazardWall", "Builds a low wall along an open or closed line, from any material.", site,
            Exhibit.Button("Open and close", () => Build(!wall!.isLoop)));

        // Replaces the wall instead of changing it: the old object is destroyed first, or both
        // would stand on the same points. On the first call there is nothing to destroy.
        void Build(bool isLoop)
        {
            wall?.DestroyObject();
            wall = site.Add(new BiohazardWall
            {
                wallMaterial = stripes,
                width = .07f,
                height = .3f,
                isLoop = isLoop,
                positions = [new(-1.4f, 0, -1.2f), new(-1.6f, 0, 1), new(0, 0, 1.6f), new(1.6f, 0, .9f), new(1.3f, 0, -1.4f)],
            });
        }
    }

    /// <summary>
    /// Makes a strip one pixel high, with four bytes for each pixel. Stripes are 16 pixels wide:
    /// pixels 0 to 15 give 0 and become light, 16 to 31 give 1 and become dark. Since 64 holds four
    /// stripes, the strip starts light and ends dark, and the change of colours goes on unbroken
    /// where the bitmap repeats.
    /// </summary>
    static Bitmap Stripes()
    {
        const int Width = 64;
        byte[] pixels = new byte[Width * 4];
        for (int i = 0; i < Width; i++)
            (i / 16 % 2 == 0 ? (ReadOnlySpan<byte>)[245, 177, 52, 255] : [74, 52, 40, 255]).CopyTo(pixels.AsSpan(4 * i));
        return new(Width, 1, pixels) { Repeats = true };
    }

    static Task<Exhibit> Curves()
    {
        // The curves lie flat at height 0, so the land is switched off and the camera looks
        // straight down from a height of 50.
        var sheet = new Diorama(3);
        sheet.Land.Active = false;
        (sheet.Camera.Background, sheet.Camera.Object.Position, sheet.Camera.Object.Angles) = (Palette.Butter, new(0, 50, 0), new(90, 0, 0));
        // The sorting order puts the cut part above both curves and the found point above
        // everything else.
        LineRenderer first = Line(.05f, Tone.Sky.Face, 0),
            second = Line(.05f, Tone.Honey.Face, 0),
            cut = Line(.13f, Tone.Sky.Lip, 1),
            found = Line(.2f, Tone.Berry.Face, 2);
        var curves = sheet.Add(new BezierDebug { Points = [new(-2.2f, 0, -.9f), new(-.6f, 0, 2.2f), new(.6f, 0, -2.2f), new(2.2f, 0, .9f)] });
        return Task.FromResult<Exhibit>(new("BezierDebug", "Tests curves: shows where two of them cross, the part before that, and a single point.", sheet,
            new Slider("Second curve", .6f, share =>
            {
                // Moves the second curve sideways around the middle: a share of .5 gives 0, the
                // starting .6 gives .36.
                float x = 3.6f * share - 1.8f;
                curves.Points2 = [new(x - .3f, 0, -1.3f), new(x + .5f, 0, -.5f), new(x - .5f, 0, .5f), new(x + .3f, 0, 1.3f)];
                Show();
            }),
            new Slider("toT", .2f, share =>
            {
                curves.toT = share;
                Show();
            })));

        // DoValidate has to come first, because the lines are then filled from the results the
        // component holds. The found point has no length of its own, so it is drawn as a line .2
        // long and .2 wide, which looks like a dot.
        void Show()
        {
            curves.DoValidate();
            first.SetPoints(curves.cachePoints);
            second.SetPoints(curves.cachePoints2);
            cut.SetPoints(curves.cropPoints);
            found.SetPoints([curves.findValue - new Vector3(.1f, 0, 0), curves.findValue + new Vector3(.1f, 0, 0)]);
        }

        LineRenderer Line(float width, Color color, int order) => sheet.Add(new LineRenderer { Width = width, Colors = color, SortingOrder = order });
    }

    static async Task<Exhibit> Throws()
    {
        const float Reach = 2.1f, Size = .5f;
        var apple = await App.Assets.LoadAsync<Sprite>("apple");
        var orchard = new Diorama(3.4f, .4f);
        // Range takes a start and a count, so this gives the rows -1, 0 and 1. The bowls stand
        // where the trajectories below end; both use Place with Reach and have to stay in step.
        await Task.WhenAll(Enumerable.Range(-1, 3).Select(row => orchard.PlaceModel("foodBowl", Place(Reach, row).X, Place(Reach, row).Z, size: 1.6f)));
        // Index counts from 0, unlike the rows given to Place. Here row serves only to delay the
        // start of each throw.
        foreach (var (row, trajectory) in new Trajectory[]
        {
            new LineTrajectory(Place(-Reach, -1), Place(Reach, -1)),
            new ParabolicTrajectory(Place(-Reach, 0), Place(Reach, 0), gravityArc: .16f),
            new BounceTrajectory(Place(-Reach, 1), Place(Reach, 1)),
        }.Index())
        {
            var points = new List<Vector3>();
            trajectory.Approximate(points);
            orchard.Add(new LineRenderer { Width = .03f, Colors = Palette.White }).SetPoints(points.ToArray());
            var thrown = new SpriteRenderer
            {
                Sprite = apple,
                SortingOrder = 1,
                Object = { Position = trajectory.start, Rotation = orchard.ToCamera, Scale = new(Size * apple.PixelsPerUnit / apple.Pixels.Width) }
            };
            // The share runs evenly from 0 to 1, so the pace along the path comes from GetPoint
            // alone. The throws start 0, .4 and .8 after one another.
            orchard.Add(thrown).Animate(0, 1, 1.8f, share => thrown.Object.Position = trajectory.GetPoint(share), Ease.Linear).After(.4f * row).Repeat();
        }
        return new("Trajectory", "Calculates the path of a flying object: straight, in an arc, or with a bounce at the end.", orchard);

        // Returns a position just above the ground, seen from the camera: x points to the right, and the rows follow each other towards the viewer.
        static Vector3 Place(float x, int row) => FieldSpace.Right * x + FieldSpace.Near * (1.5f * row) + new Vector3(0, .25f, 0);
    }
}
