// The developer GUI: letters and areas of one colour, from distance fields or, in text fields, from plain coverage.

#ifdef VERTEX

layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 tint;

uniform mat4 toClip;

out vec2 texel;
out vec4 color;

void main()
{
    gl_Position = toClip * vec4(position, 0.0, 1.0);
    texel = uv;
    color = tint;
}

#else

in vec2 texel;
in vec4 color;

uniform sampler2D picture;

out vec4 result;

void main()
{
    float coverage = texture(picture, texel).r;
#ifdef TEXT
    // The field spans 16 texels; an area of one colour reads a single one of them.
    vec2 texelsPerPixel = fwidth(texel) * vec2(textureSize(picture, 0));
    float pixels = 16.0 / max(max(texelsPerPixel.x, texelsPerPixel.y), 1e-3);
    coverage = clamp((coverage - 0.5) * pixels + 0.5, 0.0, 1.0);
#endif
    result = vec4(color.rgb, 1.0) * color.a * coverage;
}

#endif
