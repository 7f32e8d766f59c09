namespace Corvane.Gallery;

/// <summary>Covers an expedition's land with clouds, except around the landing site.</summary>
/// <remarks>The edge of the clouds is translucent, so that players can see what comes next.</remarks>
static class ExpeditionClouds
{
    /// <summary>The radius of the clear area around the landing site, and the distance between two clouds. Both are in squares.</summary>
    const float Open = 12, Distance = 1.3f;

    /// <summary>The width of the clouds' translucent edge, in squares of the map.</summary>
    const float Edge = 1.2f;

    static readonly Shader Mist = new("Mist", """
        #pragma light on
        #pragma blend alpha
        #pragma depth on

        vec4 Paint(Point p)
        {
            return p.color * 0.66;
        }
        """);

    static readonly Material MistMaterial = new(Mist) { Name = "Mist" };

    /// <summary>Whether the clouds at a position are thick enough to hide objects there.</summary>
    public static bool IsHidden(ExpeditionPlan plan, Vector2 at) => DepthAt(plan, at) > Edge;

    public static async Task Create(SceneObject land, ExpeditionPlan plan, RectF reach)
    {
        var models = await Task.WhenAll(Enumerable.Range(1, 3).Select(kind => App.Assets.LoadAsync<Model>($"cloudCover{kind}")));
        var random = new ScatterRandom(0, plan.Entry.x, plan.Entry.y, 5);
        for (float x = reach.Min.X; x < reach.Max.X; x += Distance)
            for (float y = reach.Min.Y; y < reach.Max.Y; y += Distance)
            {
                var at = new Vector2(x + random.Range(-.4f, .4f), y + random.Range(-.4f, .4f));
                float size = random.Range(1.05f, 1.45f), turn = random.Range(0, 360), depth = DepthAt(plan, at);
                var model = models[random.Index(models.Length)];
                if (depth < 0)
                    continue;
                var cloud = model.Build();
                (cloud.Position, cloud.Angles, cloud.Scale) = (FieldSpace.ToWorld(at), new(0, turn, 0), new(depth < Edge ? .6f * size : size));
                if (depth < Edge)
                    foreach (var part in cloud.AllBelow<MeshRenderer>())
                        (part.Material, part.CastsShadow) = (MistMaterial, false);
                land.AddChild(cloud);
            }
    }

    /// <summary>Returns the distance between a point and the edge of the clouds, in squares. It is negative where the sky is clear.</summary>
    static float DepthAt(ExpeditionPlan plan, Vector2 at) =>
        Vector2.Distance(at, plan.Entry.ToVector2()) - Open - MathF.Sin(at.X * .5f) - MathF.Cos(at.Y * .6f);
}
