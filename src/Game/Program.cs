/*
 * Runs the launcher with the game's options and returns its result as the exit code.
 */
using Quarn.Game;

return Launcher.Run(args, GameSetup.Options, allowsScene: !CompileConstants.RELEASE);
