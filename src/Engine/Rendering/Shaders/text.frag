// Letters from a field of distances to their edge: sharp at any size, also while a label is scaled.
// In a picture with premultiplied colours. Outlines come as quads of their own, before all letters of the text.
uniform sampler2D mainTexture;

in vec2 uv;
in vec4 color;
in vec4 outlineColor;
in float outlineWidth;
out vec4 result;

// Texels between the values 0 and 1.
const float fieldRange = 16.0;

void main()
{
    vec2 size = vec2(textureSize(mainTexture, 0));
    vec2 across = dFdx(uv) * size;
    vec2 upwards = dFdy(uv) * size;
    float texelsPerPixel = sqrt(0.5 * (dot(across, across) + dot(upwards, upwards)));
    float pixels = fieldRange / max(texelsPerPixel, 1e-4);
    float distance = texture(mainTexture, uv).r - 0.5;
    float letter = clamp(distance * pixels + 0.5, 0.0, 1.0);
    if (outlineWidth <= 0.0)
    {
        result = vec4(color.rgb, 1.0) * color.a * letter;
        return;
    }

    // The letter is drawn over this later. Dividing by what it leaves visible gives both together
    // the look of one picture, also while the text fades.
    float outline = clamp((distance + outlineWidth) * pixels + 0.5, 0.0, 1.0);
    float alpha = outlineColor.a * outline * (1.0 - letter) / max(1.0 - letter * color.a, 1e-3);
    result = vec4(outlineColor.rgb, 1.0) * alpha;
}
