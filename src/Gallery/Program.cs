/*
 * Chooses by the arguments: exactly "--pictures" and a folder saves pictures, anything else with
 * "--scene" goes to the game's launcher, and the rest prints the usage text.
 */
using Quarn.Gallery;
using Quarn.Game;

// dotnet run --project src/Gallery -- --scene GalleryWorld, with any flag of the game; or -- --pictures FOLDER
if (args is ["--pictures", var folder])
{
    var errors = new ErrorLines();
    try
    {
        GalleryPictures.Save(folder);
    }
    catch (GraphicsException failure)
    {
        Console.Error.WriteLine(failure.Message);
        return GraphicsException.ExitCode;
    }

    // Saving can finish and the exit code still report errors, as the result of Repeat decides.
    return errors.Repeat(Console.Error) ? ExitCodes.Errors : ExitCodes.Success;
}

if (!args.Contains("--scene"))
{
    Console.Error.WriteLine($"""
        Quarn gallery

          --pictures FOLDER   saves each scene at two sizes and quits, with code 1 after any error
          --scene NAME        opens one scene; all flags of the game can follow

        Scenes: {string.Join(", ", GallerySetup.SceneNames)}
        """);
    // The usage text is a success only when "--help" is the sole argument.
    return args is ["--help"] ? ExitCodes.Success : ExitCodes.BadArguments;
}

return Launcher.Run(args, GallerySetup.Options, allowsScene: true);
