/*
 * Checks the Android side of the client on a desktop: the permission helper, the traced Java
 * wrappers and the raw JNI calls. The constructor switches the Android branch on and puts
 * RecordingJava in place of the bridge, and what the engine logs is gathered in lines, so the
 * tests compare texts and their order. SlowUser plays the person who answers permission questions.
 */
using ObrelEngine.Utils;
using Quarn.Client.Tests.Core;

namespace Quarn.Client.Tests.Devtools;

public sealed class AndroidTests : IDisposable
{
    private const string Write = "android.permission.WRITE_EXTERNAL_STORAGE";
    private const string Read = "android.permission.READ_EXTERNAL_STORAGE";

    private readonly Playground playground = new();
    private readonly List<string> lines = [];

    public AndroidTests()
    {
        // This switch is static and outlives the test, so Dispose has to turn it off again.
        CompileConstants.ANDROID = true;
        Device.JavaBridge = new RecordingJava();
        // Errors get a prefix because the kind would otherwise be lost, and line ends are trimmed
        // so that whole texts can be compared.
        EngineConsole.Received += (text, _, kind) => lines.Add((kind == LogKind.Error ? "error: " : "") + text.TrimEnd());
    }

    public void Dispose()
    {
        CompileConstants.ANDROID = false;
        playground.Dispose();
    }

    [Theory]
    [InlineData(PermissionAnswer.Granted, PermissionAnswer.Granted, true)]
    [InlineData(PermissionAnswer.Granted, PermissionAnswer.Denied, false)]
    [InlineData(PermissionAnswer.DeniedForGood, PermissionAnswer.Granted, false)]
    public void BothPermissionsAreAskedForInTurnAndDecideTheFolder(PermissionAnswer write, PermissionAnswer read, bool usesDownloads)
    {
        // The indexers fill the answers only; nothing counts as granted until it has been
        // requested and answered.
        var user = new SlowUser { [Write] = write, [Read] = read };
        Device.Permissions = user;
        var helper = new AndroidPermissionHelper();
        var callbacks = 0;
        helper.Ask(() => callbacks++);
        // The first question goes out within Ask itself, and the second has to wait for its
        // answer.
        Assert.Equal([Write], user.Asked);
        // One frame delivers the write answer, which leads to the read question even after a
        // refusal; the callback still waits.
        playground.host.Step();
        Assert.Equal((2, 0), (user.Asked.Count, callbacks));
        playground.host.Step(5);

        Assert.Equal((2, 1), (user.Asked.Count, callbacks));
        // The bridge answers a string call with the method name in angle brackets, so this value
        // proves that the path came from Java.
        Assert.Equal(usesDownloads ? "<getAbsolutePath>" : Application.PersistentDataPath, helper.GetPath());
        Assert.Equal(usesDownloads, lines.Contains("java static(android.os.Environment, getExternalStoragePublicDirectory, <DIRECTORY_DOWNLOADS>)"));
        Assert.Equal(usesDownloads ? 2 : 0, lines.Count(line => line.StartsWith("java release")));

        // What is granted is not asked for again.
        helper.Ask(() => callbacks++);
        // With both granted, the callback runs at once: 2 questions, 2 callbacks. Otherwise the
        // refused one is asked again, giving 3 questions, and its answer is still a frame away, so
        // callbacks stay at 1.
        Assert.Equal(usesDownloads ? (2, 2) : (3, 1), (user.Asked.Count, callbacks));
    }

    [Fact]
    public void CallsAreTracedAndWrappersTravelAsTheirHandles()
    {
        using (var type = new SafeAndroidJavaClass("Type"))
        {
            var thing = new SafeAndroidJavaObject("Thing", type);
            // The array is kept in a variable because the call replaces the wrapper inside it with
            // its raw handle, which is checked below.
            object?[] args = [thing, 1];
            type.CallStatic("run", args);
            Assert.Same(thing.RawObject, args[0]);
            Assert.Equal(RecordingJava.Number, thing.Call<int>("count", type));
            Assert.NotNull(type.Call<SafeAndroidJavaObject>("make", thing).RawObject);
            type.GetStatic<SafeAndroidJavaClass>("Kind");
            // The bridge throws before it records, so the trace has neither a java line nor a Done
            // line for this call.
            Assert.Throws<InvalidOperationException>(() => thing.Call("fail"));
            thing.GetRawObject();
        }

        Assert.Equal(
        [
            "Type Create", "java open(Type)",
            "Thing Create", "java new(Thing, Type)",
            "Type CallStatic run", "java static(Type, run, Thing, 1)", "Type Done CallStatic run",
            "Thing Start Call count", "java call(Thing, count, Type)", "Thing Done Call count",
            "Type Call make", "java call(Type, make, Thing)", "Type Done Call make", "Result Create",
            "Type GetStatic Kind", "java field(Type, Kind)", "Type Done GetStatic Kind", "Result Create",
            "Thing Call fail",
            "Thing GetRawObject", "java object pointer(Thing)",
            "Type Dispose", "java release(Type)",
        ], lines);
    }

    [Fact]
    public void RawCallsRefuseEachNullPointer()
    {
        // Texts are compared exactly as logged. A refused call writes just its error, while an
        // accepted one writes a trace line and then the bridge's line, joined here by a bar.
        const string field = "error: Attmpt to get static filed on null pointer";
        (Func<nint> Call, string Lines)[] cases =
        [
            (() => SafeAndroidJNI.CallObjectMethod(0, 2, []), "error: Attmpt to call method on null pointer"),
            (() => SafeAndroidJNI.CallObjectMethod(1, 0, []), "error: Attmpt to call null pointer method"),
            (() => SafeAndroidJNI.CallObjectMethod(1, 2, []), "JNI CallObjectMethod|java raw call(1, 2)"),
            (() => SafeAndroidJNI.GetStaticFieldID(0, "a", "I"), field),
            (() => SafeAndroidJNI.GetStaticFieldID(1, "a", "I"), "JNI GetStaticFieldID|java field id(1, a, I)"),
            (() => SafeAndroidJNI.GetStaticIntField(0, 2), field),
            (() => SafeAndroidJNI.GetStaticIntField(1, 0), field),
            (() => SafeAndroidJNI.GetStaticIntField(1, 2), "JNI GetStaticIntField|java int field(1, 2)"),
            (() => SafeAndroidJNIHelper.GetMethodID(0, "a", "()V"), "error: Attmpt to get static method on null pointer"),
            (() => SafeAndroidJNIHelper.GetMethodID(1, "a", "()V"), "JNI GetMethodID|java method id(1, a, ()V)"),
        ];
        foreach (var (call, expected) in cases)
        {
            lines.Clear();
            // A refused call returns 0, an accepted one the bridge's 7.
            Assert.Equal((expected.StartsWith("error") ? 0 : RecordingJava.Number, expected), ((int)call(), string.Join('|', lines)));
        }
    }

    /// <summary>Gives each of its answers a frame after the question.</summary>
    private sealed class SlowUser : Dictionary<string, PermissionAnswer>, IPermissions
    {
        private readonly HashSet<string> granted = [];

        public List<string> Asked { get; } = [];

        public bool IsGranted(string permission) => granted.Contains(permission);

        public void Request(string permission, Action<PermissionAnswer> answered)
        {
            Asked.Add(permission);
            // Posting delays the answer to a later frame, so a helper that expects it immediately
            // would fail the test.
            MainThread.Post(() =>
            {
                // The grant is stored before the callback runs, so code inside the callback
                // already sees it through IsGranted.
                if (this[permission] == PermissionAnswer.Granted)
                    granted.Add(permission);
                answered(this[permission]);
            });
        }
    }
}
