/*
 * Runs the command named by the first argument and turns its result into the exit code. That is 0
 * for success, 1 for a failed build or an unknown name, and 2 with the usage text when the
 * arguments match no pattern. The picture commands check their names first, and an error leaves
 * the switch to be printed at the end.
 */
using Corvane.Bake;
using Corvane.Bake.Models;

string? error;
switch (args)
{
    case ["build", var root, var artifacts]:
        return new ContentBuild(root, artifacts).Run(ContentSteps.Rounds) ? 0 : 1;
    // At least one name is required, so "show" without names ends at the usage text. "figures"
    // accepts an empty list, in which the check finds no error.
    case ["show" or "show-far", var picture, .. { Length: > 0 } names]:
        error = NameCheck.FindError(names, ModelCatalog.All.Select(source => source.Name), allowsPatterns: true);
        if (error != null)
            break;
        ContactSheet.Save(picture, names, isFar: args[0] == "show-far");
        return 0;
    case ["figures", var side, var picture, .. var names]:
        error = NameCheck.FindError(names, Cast.All.Keys.Union(Cast.Figures));
        if (error != null)
            break;
        ContactSheet.SaveFigures(picture, names, int.Parse(side, System.Globalization.CultureInfo.InvariantCulture));
        return 0;
    case ["tale", var picture, var name]:
        error = NameCheck.FindError([name], TaleScenes.All.Select(scene => scene.Name));
        if (error != null)
            break;
        File.WriteAllBytes(picture, TalePictureStep.Take(TaleScenes.All.First(scene => scene.Name == name)));
        return 0;
    default:
        Console.Error.WriteLine("""
            build ROOT ARTIFACTS          builds the game's content from the files under ROOT
            show PICTURE NAME...          saves a picture of models, such as cow or house*
            show-far PICTURE NAME...      saves a picture of their simplified shapes, as shown at a distance
            figures SIDE PICTURE NAME...  saves the large pictures of people, each SIDE pixels high
            tale PICTURE NAME             saves a picture of a tale
            """);
        return 2;
}
Console.Error.WriteLine(error);
return 1;
