using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>The one vertex form of everything that is built from quads: images, text, labels in the world.</summary>
/// <param name="Position">Pixels on a screen canvas, world units elsewhere.</param>
/// <param name="Uv">From the lower left corner of the texture.</param>
/// <param name="Color">Not premultiplied; the shader does that.</param>
/// <param name="OutlineColor">Of text only.</param>
/// <param name="OutlineWidth">In units of the glyph's distance field, 0 to 0.5. Above 0 the quad is the outline alone, to lie under the letters of the whole text; text only.</param>
/// <param name="Sharpness">Distance field range in the units of <paramref name="Position"/>; text only, 0 elsewhere.</param>
[StructLayout(LayoutKind.Sequential)]
internal record struct QuadVertex(Vector3 Position, Vector2 Uv, Color32 Color, Color32 OutlineColor, float OutlineWidth, float Sharpness);
