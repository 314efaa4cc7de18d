/*
 * Covers what goes into an outgoing report or signed command: packed text, the signature fields
 * and an attached folder. The form tests share Receive, which posts the form to a loopback server
 * and returns the fields parsed from the request, so they check what was sent and not the form
 * object.
 */
using System.IO.Compression;
using HttpNetwork;
using Quarn.Client.Tests.Core;
using Quarn.Testing;

namespace Quarn.Client.Tests.Net;

public sealed class ReportFormTests
{
    [Fact]
    public void PackedTextComesBackWholeOrNotAtAll()
    {
        var text = string.Concat(Enumerable.Range(0, 20_000).Select(number => number + "ä"));
        Assert.Equal(text, GzipStringWriter.Unzip(GzipStringWriter.Zip(text)));
        Assert.Equal("", GzipStringWriter.Unzip(GzipStringWriter.Zip("")));

        // Each proper prefix, from zero bytes on, has to throw; a partial text must not be
        // returned as if it were whole.
        var packed = GzipStringWriter.Zip("a short text, a short text");
        for (var length = 0; length < packed.Length; length++)
            Assert.Throws<InvalidDataException>(() => GzipStringWriter.Unzip(packed[..length]));
    }

    [Theory]
    [InlineData("geo", "key", "sig ts cmd")]
    [InlineData("", "key", "sig ts")]
    [InlineData("geo", "", "ts cmd")]
    public void ACommandIsSignedIfThereIsAKey(string command, string key, string names)
    {
        using var game = new Playground();
        var fields = Receive(game, HttpUtils.GetForm(command, key));
        Assert.Equal(names, string.Join(' ', fields.Select(field => field.Name)));
        // The signature is the MD5 of command, ts field and key, joined in that order. Without a
        // key there is no sig field, and fields[0] would be ts.
        if (key != "")
            Assert.Equal(ContentStandard.Md5Sum(command + fields[1].Text + key), fields[0].Text);
    }

    [Fact]
    public void AFolderIsAttachedAsAnArchive()
    {
        using var game = new Playground();
        var folder = Directory.CreateDirectory(Path.Combine(Application.DataPath, "attached")).FullName;
        Directory.CreateDirectory(Path.Combine(folder, "inner"));
        File.WriteAllText(Path.Combine(folder, "inner", "a.txt"), "a");
        var form = new WebForm();
        ReporterBase.AttachDirectory(form, folder, "files", ignoreCurrentLog: true);
        // A missing folder adds no field, which is why a single one is expected below.
        ReporterBase.AttachDirectory(form, folder + "missing", "files", ignoreCurrentLog: true);

        var field = Assert.Single(Receive(game, form));
        Assert.Equal(("files", "files.zip"), (field.Name, field.FileName));
        using var archive = new ZipArchive(new MemoryStream(field.Content));
        Assert.Equal("inner/a.txt", Assert.Single(archive.Entries).FullName);
    }

    private static List<FormField> Receive(Playground game, WebForm form)
    {
        using var server = new LoopbackServer(_ => new ServerAnswer(200));
        using var task = new HttpWWWFormTask(server.Address, form, 0);
        task.Start();
        Assert.True(game.host.StepUntil(() => task.IsCompleted, 5000, 0.001f));
        return server.Requests.Single().Form();
    }
}
