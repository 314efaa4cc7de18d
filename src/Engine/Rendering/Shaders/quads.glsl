// Images, text, and labels in the world.

#ifdef VERTEX

layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 tint;
layout(location = 3) in vec4 outlineTint;
layout(location = 4) in vec2 textShape;

uniform mat4 toClip;
uniform float pixelsPerUnit;
uniform vec4 mainColor;

out vec4 color;
out vec4 outlineColor;
out vec2 texel;
out vec2 textEdge;

void main()
{
    gl_Position = toClip * vec4(position, 1.0);
    color = tint * mainColor;
    outlineColor = vec4(outlineTint.rgb, outlineTint.a * mainColor.a);
    texel = uv;

    // The outline's width within the field, and how many pixels the field spans.
    textEdge = vec2(textShape.x, max(textShape.y * pixelsPerUnit / gl_Position.w, 1.0));
}

#else

in vec4 color;
in vec4 outlineColor;
in vec2 texel;
in vec2 textEdge;

uniform sampler2D picture;

out vec4 result;

void main()
{
#ifdef TEXT
    float inside = texture(picture, texel).r - 0.5;
    float letter = clamp(inside * textEdge.y + 0.5, 0.0, 1.0);
    vec4 surface = vec4(color.rgb, 1.0) * color.a * letter;
    if (textEdge.x > 0.0)
    {
        // An outline, which the letter will be drawn over. Dividing by what the letter leaves visible
        // gives both together the look of one picture, also while the text fades.
        // On small text a wide outline is narrowed, so that it fades out inside the field and the quad does not show as a box.
        float width = min(textEdge.x, 0.5 - 0.5 / textEdge.y);
        float outlined = clamp((inside + width) * textEdge.y + 0.5, 0.0, 1.0);
        surface = vec4(outlineColor.rgb, 1.0) * outlineColor.a * outlined * (1.0 - letter) / max(1.0 - letter * color.a, 0.001);
    }
#else
    vec4 surface = texture(picture, texel);
#ifdef GREY
    surface.rgb = vec3(dot(surface.rgb, vec3(0.299, 0.587, 0.114)));
#endif
    surface *= vec4(color.rgb, 1.0) * color.a;
#endif
#ifdef CUT
    if (surface.a < 0.5)
        discard;
#endif
    result = surface;
}

#endif
