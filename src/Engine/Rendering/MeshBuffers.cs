/*
 * Gives a mesh a type for its GPU copy, held in Mesh.Buffers until the mesh is destroyed.
 */
namespace Quarn.Engine;

internal sealed class MeshBuffers;
internal sealed class TextureImage;
