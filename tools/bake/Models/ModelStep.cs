using System.Runtime.InteropServices;
using Engine.Formats;

namespace Corvane.Bake.Models;

/// <summary>Builds and bakes every model of the <see cref="ModelCatalog"/>.</summary>
sealed class ModelStep : IBakeStep
{
    public string Name => "models";
    public IReadOnlyList<string> Code => ["tools/bake/Models/Baking", "engine/Assets/Formats"];
    public IReadOnlyList<string> Inputs => ["tools/bake/Models"];
    public int Effort => 82;

    public void Run(StepOutput output)
    {
        output.Items = ModelCatalog.All.Count;
        // Without a limit, the loop would build more and more shapes that fill the memory while they wait to be baked.
        Parallel.ForEach(ModelCatalog.All, new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, source =>
        {
            // Building a model is quick, baking isn't. Therefore the finished shape decides whether the model must be baked again.
            var (near, far) = source.BuildBoth();
            string movements = string.Join(' ', source.Movements.Select(movement => Hash(movement.Bake(near.Parts))));
            string shape = $"{source.Shade} {source.ShadeDetail} {Hash(near)} {Hash(far)} {movements}";
            output.Write(source.Name + ModelFile.Ending, output.Cached(shape, () =>
            {
                var stream = new MemoryStream();
                ModelFile.Write(stream, ModelBaker.Bake(source, near, far));
                return stream.ToArray();
            }));
        });
    }

    public static string Hash(Kit kit) => string.Join(' ',
        Hash(kit.Soup.Positions), Hash(kit.Soup.Normals), Hash(kit.Soup.Paints), Hash(kit.Soup.Parts), string.Join(' ', kit.Parts));

    static string Hash(ModelMovement movement) => string.Join(' ', [
        movement.Name, movement.Seconds, movement.Loops, .. movement.Events,
        .. movement.Tracks.Select(track => track.Part + Hash([.. track.Poses]))]);

    static string Hash<T>(List<T> values) where T : struct =>
        Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(values))));
}
