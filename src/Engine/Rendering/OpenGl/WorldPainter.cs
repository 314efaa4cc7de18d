/*
 * Paints one camera's view in passes that share a single instance buffer: each group of the draw
 * list is a range in it, so Begin must fill it before anything is drawn. Paint picks the light and
 * the openings, fills the list, renders the shadow map and then the frame, with blended things
 * last, as they need the finished picture behind them. View, light and shadow values reach a
 * program when it is first used in a view, which the view number tells. The warm-up methods run
 * the same drawing steps with nothing visible.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Quarn.Engine;

/// <summary>Draws what cameras see: shadow map, opaque things, floor, sky, transparent things.</summary>
internal sealed class WorldPainter(ShaderPrograms programs, QuadPainter quads) : IDisposable
{
    private const int MostOpenings = 16;

    private readonly DrawList list = new();
    private readonly StreamBuffer<Instance> instances = new();
    private readonly ShadowMap shadowMap = new();
    private readonly Mesh skyTriangle = MakeSkyTriangle();
    /// <summary>
    /// X and Z of the centre, then the squared radius; entries from openingCount on don't belong to
    /// the current view.
    /// </summary>
    private readonly Vector3[] openings = new Vector3[MostOpenings];
    private int openingCount;
    /// <summary>
    /// Keeps the error to one report until a view finds the openings within the limit again.
    /// </summary>
    private bool openingsWereTooMany;
    private int viewNumber;
    private Light? light;

    /// <param name="isFirst">The first camera clears everything, later ones only depth.</param>
    public void Paint(Camera camera, bool isFirst)
    {
        var gl = Graphics.Gl;
        viewNumber++;
        light = null;
        foreach (var shining in ComponentList<Light>.Running)
            light ??= shining;
        CollectOpenings();
        list.Fill(camera.View, new Vector2(Graphics.Width, Graphics.Height), camera.CullingMask, light, shadowMap.Side);
        Begin(gl, list.Instances);
        if (list.Shadows is { } box)
            PaintShadows(gl, box);
        // The shadow pass draws into its own target, so the frame has to be bound before clearing.
        Graphics.BindFrame();
        if (isFirst)
            Graphics.Clear(camera.Background);
        else
            gl.Clear(ClearBufferMask.DepthBufferBit);
        if (camera.CullingMask == 0)
            return;

        foreach (var group in list.Surfaces)
            PaintGroup(gl, group.Key, group.First, group.Instances.Count);
        if (isFirst && RenderSettings.Sky is { } sky)
            PaintSky(gl, sky.Look);
        PaintBlended(gl);
    }

    /// <summary>Draws an instance of size 0 in each way in which a camera may draw it; see <see cref="ShaderWarmUp"/>.</summary>
    public void WarmUp(in GroupKey key)
    {
        var gl = Graphics.Gl;
        var pass = key.Look!.Shader.Pass;
        Begin(gl, [default]);
        shadowMap.BindTexture();
        if (pass == DrawPass.Sky)
            PaintSky(gl, key.Look);
        if (pass is DrawPass.Solid or DrawPass.Floor)
            PaintGroup(gl, key, 0, 1);
        // Solid materials go on to the blended path too, since the blended list can hold solid
        // things, which PaintBlendedGroup draws in two steps.
        if (pass is not (DrawPass.Solid or DrawPass.Blended))
            return;
        BeginBlending(gl);
        PaintBlendedGroup(gl, key, 0, 1);
        gl.DepthMask(true);
    }

    public void WarmUpShadow(Mesh mesh)
    {
        var gl = Graphics.Gl;
        Begin(gl, [default]);
        BeginShadows(gl, Matrix4x4.Identity);
        MeshBuffers.Of(mesh).Draw(instances, 0, 1);
        // BeginShadows leaves the offset on and the shadow map as target; both are undone here.
        gl.Disable(EnableCap.PolygonOffsetFill);
        Graphics.BindFrame();
    }

    public void WarmUpQuads(Material material, Texture texture)
    {
        var gl = Graphics.Gl;
        var nothing = new QuadList();
        // Clear acts on the returned vertices and not on the list: the batch stays, with one quad
        // whose corners all coincide.
        nothing.Add(1, texture, material).Clear();
        quads.Add(nothing);
        Begin(gl, []);
        BeginBlending(gl);
        FlushQuads(gl);
        gl.DepthMask(true);
    }

    public void Dispose()
    {
        instances.Dispose();
        shadowMap.Dispose();
        skyTriangle.Buffers?.Dispose();
    }

    /// <summary>
    /// One triangle that covers the whole square from -1 to 1: its long side, where x + y = 2,
    /// passes just through the corner (1, 1).
    /// </summary>
    private static Mesh MakeSkyTriangle()
    {
        var mesh = new Mesh();
        mesh.Set([new Vector3(-1, -1, 0), new Vector3(-1, 3, 0), new Vector3(3, -1, 0)], [0, 1, 2]);
        return mesh;
    }

    /// <summary>
    /// Expects colours already multiplied by their alpha: a source of 0.5 with alpha 0.5 over 0.8
    /// gives 0.5 + 0.4 = 0.9.
    /// </summary>
    private static void BeginBlending(GL gl)
    {
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    private void Begin(GL gl, ReadOnlySpan<Instance> drawn)
    {
        instances.Fill(drawn);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.DepthMask(true);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.Disable(EnableCap.Blend);
    }

    private void CollectOpenings()
    {
        openingCount = 0;
        foreach (var opening in ComponentList<FloorOpening>.Running)
        {
            if (openingCount == MostOpenings)
            {
                if (!openingsWereTooMany)
                    EngineConsole.Error($"More than {MostOpenings} openings in the floor; {opening.Description} and later ones stay closed.");
                openingsWereTooMany = true;
                return;
            }

            var place = opening.Transform.Position;
            float radius = opening.WorldRadius;
            openings[openingCount++] = new Vector3(place.X, place.Z, radius * radius);
        }

        openingsWereTooMany = false;
    }

    /// <summary>
    /// The offset pushes stored depths away from the light, so that lit surfaces don't shadow
    /// themselves. It stays on until the caller turns it off.
    /// </summary>
    private void BeginShadows(GL gl, in Matrix4x4 toClip)
    {
        shadowMap.Begin();
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(2, 4);
        gl.Enable(EnableCap.CullFace);
        var program = programs.Get("surface", ShaderFeatures.Depth);
        program.Use();
        program.Set("toClip", toClip);
    }

    private void PaintShadows(GL gl, in ShadowBox box)
    {
        BeginShadows(gl, box.ToClip);
        foreach (var group in list.Casters)
        {
            // Mirroring reverses the winding of a mesh, so its outer faces count as back faces
            // there.
            gl.CullFace(group.Key.IsMirrored ? TriangleFace.Front : TriangleFace.Back);
            MeshBuffers.Of(group.Key.Mesh).Draw(instances, group.First, group.Instances.Count);
        }

        gl.Disable(EnableCap.PolygonOffsetFill);
        shadowMap.BindTexture();
    }

    private void PaintGroup(GL gl, in GroupKey key, int first, int count)
    {
        var look = key.Look!;
        var mesh = MeshBuffers.Of(key.Mesh);
        var features = look.Shader.Features | (mesh.IsFlat ? ShaderFeatures.Flat : 0);
        if (look.Texture.Texture.Exists())
            features |= ShaderFeatures.Textured;
        // A light with softness takes the Soft variant; a hard one takes Smooth, except on a
        // software renderer, which gets neither.
        if (key.IsShadowed)
            features |= ShaderFeatures.Shadowed | (light is { ShadowSoftness: > 0 } ? ShaderFeatures.Soft : Graphics.IsSoftwareRendered ? 0 : ShaderFeatures.Smooth);
        var program = programs.Get(look.Shader.Source, features);
        program.Use();
        // Programs keep their uniforms, so a program used by ten groups is described once a view.
        if (program.ViewNumber != viewNumber)
            DescribeView(program);
        if (features.Has(ShaderFeatures.Textured))
        {
            var slot = look.Texture;
            // Scale or offset can move coordinates outside 0 to 1, where a clamped texture would
            // smear its edge.
            TextureImage.Bind(slot.Texture, repeats: slot.Scale != Vector2.One || slot.Offset != Vector2.Zero);
            program.Set("textureFrame", new Vector4(slot.Scale, slot.Offset.X, slot.Offset.Y));
        }

        gl.Enable(EnableCap.CullFace);
        gl.CullFace(key.IsMirrored ? TriangleFace.Front : TriangleFace.Back);
        mesh.Draw(instances, first, count);
    }

    private void DescribeView(ShaderProgram program)
    {
        program.ViewNumber = viewNumber;
        program.Set("toClip", list.View.ToClip);
        program.Set("ambientAbove", RenderSettings.AmbientAbove);
        program.Set("ambientBelow", RenderSettings.AmbientBelow);
        program.Set("lightColor", light?.Color ?? Color.Black);

        // A warm-up describes the last picture's view, whose scene may have gone.
        program.Set("towardsLight", -(light.OrNone()?.Transform.Forward ?? -Vector3.UnitY));
        program.Set("openingCount", openingCount);
        program.Set("openings", openings.AsSpan(0, openingCount));
        if (list.Shadows is not { } box)
            return;
        program.Set("toShadow", box.ToMap);
        program.Set("shadowColor", light!.ShadowColor);
        // As a share of the map: softness 0.5 in a box of size 50 gives 0.01. A hard light gets
        // half a texel, 0.5 / 2048 for a side of 2048.
        program.Set("shadowBlur", light.ShadowSoftness > 0 ? new Vector2(light.ShadowSoftness) / box.Size : new Vector2(0.5f / shadowMap.Side));
    }

    private void PaintSky(GL gl, MaterialLook look)
    {
        var view = list.View;
        var program = programs.Get("sky", ShaderFeatures.None);
        program.Use();
        var middle = view.ScreenDirection(new Vector2(Graphics.Width, Graphics.Height) / 2);
        program.Set("skyForward", middle);
        // The edge directions are taken relative to the middle, so middle + right is the view
        // through the middle of the right edge.
        program.Set("skyRight", view.ScreenDirection(new Vector2(Graphics.Width, Graphics.Height / 2f)) - middle);
        program.Set("skyUp", view.ScreenDirection(new Vector2(Graphics.Width / 2f, Graphics.Height)) - middle);
        program.Set("mainColor", look.Color);
        for (int i = 0; i < look.Values.Length; i++)
            program.Set(look.Shader.PropertyName(i), look.Values[i]);
        gl.Disable(EnableCap.CullFace);
        MeshBuffers.Of(skyTriangle).Draw(instances, 0, 1);
    }

    /// <summary>
    /// Quads pile up until a mesh group comes, and are flushed before it to keep the order of the
    /// list: quads A and B, a mesh, quads C become A with B, the mesh, then C.
    /// </summary>
    private void PaintBlended(GL gl)
    {
        BeginBlending(gl);
        foreach (ref readonly var item in list.Blended)
        {
            if (item.Quads is { } drawn)
            {
                quads.Add(drawn, item.Renderer.Transform.LocalToWorld);
                continue;
            }

            FlushQuads(gl);
            PaintBlendedGroup(gl, item.Key, item.First, item.Count);
        }

        FlushQuads(gl);
        gl.DepthMask(true);
    }

    private void PaintBlendedGroup(GL gl, in GroupKey key, int first, int count)
    {
        bool isSolidThing = key.Look!.Shader.Pass != DrawPass.Blended;
        gl.DepthMask(isSolidThing);
        if (isSolidThing)
        {
            // Depth first, then colour: otherwise one sees the insides of a thing made of plates.
            gl.ColorMask(false, false, false, false);
            gl.Enable(EnableCap.PolygonOffsetFill);
            // Moves the first pass's depth slightly back, so that the nearest faces pass the
            // Lequal test in the colour pass while those well behind them fail.
            gl.PolygonOffset(0, 2);
            PaintGroup(gl, key, first, count);
            gl.Disable(EnableCap.PolygonOffsetFill);
            gl.ColorMask(true, true, true, true);
        }

        PaintGroup(gl, key, first, count);
    }

    /// <summary>
    /// Quads don't write depth, so that they can't hide what is blended after them; callers turn
    /// writing on again.
    /// </summary>
    private void FlushQuads(GL gl)
    {
        gl.DepthMask(false);
        quads.Flush(list.View.ToClip, list.View.PixelsPerUnit);
    }
}
