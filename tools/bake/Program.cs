using Corvane.Bake;
using Corvane.Bake.Models;

switch (args)
{
    case ["build", var root, var artifacts]:
        return new ContentBuild(root, artifacts).Run(ContentSteps.Rounds) ? 0 : 1;
    case ["show" or "show-far", var picture, .. var names]:
        ContactSheet.Save(picture, names, isFar: args[0] == "show-far");
        return 0;
    case ["figures", var side, var picture, .. var names]:
        ContactSheet.SaveFigures(picture, names, int.Parse(side, System.Globalization.CultureInfo.InvariantCulture));
        return 0;
    case ["tale", var picture, var name]:
        File.WriteAllBytes(picture, TalePictureStep.Take(TaleScenes.All.First(scene => scene.Name == name)));
        return 0;
    default:
        Console.Error.WriteLine("""
            build ROOT ARTIFACTS          makes the game's content out of the files under ROOT
            show PICTURE NAME...          takes a picture of models, cow or house*; show-far of their shapes for the map
            figures SIDE PICTURE NAME...  takes pictures of people as they look beside what they say
            tale PICTURE NAME             takes a picture of the book of tales
            """);
        return 2;
}
