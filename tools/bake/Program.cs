using Corvane.Bake;

// build ROOT ARTIFACTS: makes the game's content out of the files under ROOT.
if (args is not ["build", var root, var artifacts])
{
    Console.Error.WriteLine("usage: bake build ROOT ARTIFACTS");
    return 2;
}
return new ContentBuild(root, artifacts).Run(ContentSteps.Art, ContentSteps.Data) ? 0 : 1;
