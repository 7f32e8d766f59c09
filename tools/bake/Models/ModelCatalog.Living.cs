/*
 * Supplies the people and animals that `All` joins into the catalogue. People come from
 * `Cast.All`, whose keys become the model names, while animals are written out one by one through
 * `Animal`. The build delegates are only stored here and run when a model's shape is built.
 */
namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    /// <summary>
    /// Names must differ between people and animals too, because the bake step names its output
    /// after the model. Colour variants share a builder and movements: `lama` and `lamaBrown`
    /// differ only in the colour they pass.
    /// </summary>
    static IEnumerable<ModelSource> Living =>
    [
        .. Cast.All.Select(person => new ModelSource(person.Key, kit => kit.Person(person.Value))
        {
            Shade = .4f,
            ShadeDetail = 0,
            Movements = People.Movements,
            Picture = PictureKind.Portrait
        }),
        Animal("cow", kit => kit.Cow(), [.. Animals.Grazing(bend: 60), .. Animals.InParts]),
        Animal("pig", kit => kit.Pig(), Animals.FourLegged),
        Animal("lama", kit => kit.Lama(0xFBF1DE), Animals.Grazing(bend: 104)),
        Animal("lamaBrown", kit => kit.Lama(0xC99A6B), Animals.Grazing(bend: 104)),
        Animal("dog", kit => kit.Dog(), Animals.DogMovements),
        Animal("zazoza", kit => kit.Cat(), Animals.CatMovements) with { Picture = PictureKind.Whole },
        Animal("hen", kit => kit.Bird(Palette.White, Palette.Red), Birds.Feathered),
        Animal("henBrown", kit => kit.Bird(0xD98A4A, Palette.Red), Birds.Feathered),
        Animal("chick", kit => kit.Bird(0xFFDF6E, comb: null, .5f), Birds.Feathered),
        Animal("duck", kit => kit.Bird(0xF3EBDD, Palette.Wheat, .9f, isDuck: true), Birds.Feathered),
        Animal("bee", kit => kit.Bee(), Birds.Buzzing),
        Animal("gull", kit => kit.Gull(), Birds.Buzzing),
        Animal("perchedGull", kit => kit.PerchedGull(), Birds.Feathered),
        Animal("rabbit", kit => kit.Rabbit(0xC99A6B), WildAnimals.Hopping),
        Animal("rabbitGrey", kit => kit.Rabbit(0xB8AFA6), WildAnimals.Hopping),
        Animal("butterflyBlue", kit => kit.Butterfly(0x6FB7F0, 0x3F6FC0), WildAnimals.Fluttering),
        Animal("butterflyYellow", kit => kit.Butterfly(0xFFD95A, 0xF08A3A), WildAnimals.Fluttering),
        Animal("butterflyPink", kit => kit.Butterfly(0xFFB3CC, 0xC9568A), WildAnimals.Fluttering),
    ];

    /// <summary>
    /// Holds the settings that animals share. People repeat the shade values in their own
    /// initializer, so a change here doesn't reach them. A caller can replace one setting using
    /// `with`, as `zazoza` does for its picture.
    /// </summary>
    static ModelSource Animal(string name, Action<Kit> build, IReadOnlyList<Movement> movements) =>
        new(name, build) { Shade = .4f, ShadeDetail = 0, Movements = movements, Picture = PictureKind.None };
}
