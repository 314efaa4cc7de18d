// Everything that has a mesh. One call draws many instances.

#ifdef FLAT
#define SHARED flat
#else
#define SHARED
#endif

#ifdef VERTEX

layout(location = 0) in vec3 point;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec4 tint;
layout(location = 3) in vec2 uv;
layout(location = 4) in vec4 placeX;
layout(location = 5) in vec4 placeY;
layout(location = 6) in vec4 placeZ;
layout(location = 7) in vec4 instanceColor;

uniform mat4 toClip;

#ifndef DEPTH
uniform mat4 toShadow;
uniform vec3 ambientAbove;
uniform vec3 ambientBelow;
uniform vec3 lightColor;
uniform vec3 towardsLight;
uniform vec4 textureFrame;

SHARED out vec4 color;
SHARED out float shadowStrength;
out vec2 texel;
out vec2 ground;
out vec3 shadowPlace;
#endif

void main()
{
    vec4 local = vec4(point, 1.0);
    vec4 world = vec4(dot(placeX, local), dot(placeY, local), dot(placeZ, local), 1.0);
    gl_Position = toClip * world;

#ifndef DEPTH
    color = tint * instanceColor;
    texel = uv * textureFrame.xy + textureFrame.zw;
    ground = world.xz;
#ifdef LIT
    // Cross products of the rows turn normals rightly when a thing is stretched.
    vec3 upright = normalize(vec3(
        dot(cross(placeY.xyz, placeZ.xyz), normal.xyz),
        dot(cross(placeZ.xyz, placeX.xyz), normal.xyz),
        dot(cross(placeX.xyz, placeY.xyz), normal.xyz)));
    float facing = dot(upright, towardsLight);
    color.rgb *= clamp(mix(ambientBelow, ambientAbove, upright.y * 0.5 + 0.5) + lightColor * facing, 0.0, 1.0);
#ifdef SHADOWED
    // Faces that turn away are dark by themselves; the map would only draw stripes on them.
    shadowPlace = (toShadow * world).xyz;
    shadowStrength = step(0.1, facing);
#endif
#endif
#endif
}

#else

#ifdef DEPTH

void main()
{
}

#else

SHARED in vec4 color;
SHARED in float shadowStrength;
in vec2 texel;
in vec2 ground;
in vec3 shadowPlace;

uniform sampler2D picture;
uniform sampler2DShadow shadowMap;
uniform vec3 shadowColor;
uniform vec2 shadowBlur;
uniform vec3 openings[16];
uniform int openingCount;

out vec4 result;

#ifdef SHADOWED
float lightAt(vec3 place)
{
#ifdef SOFT
    float sum = 0.0;
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++)
            sum += texture(shadowMap, vec3(place.xy + vec2(x, y) * shadowBlur, place.z));
    return sum / 9.0;
#elif defined SMOOTH
    float lit = (texture(shadowMap, vec3(place.xy + vec2(-1.0, -1.0) * shadowBlur, place.z)) + texture(shadowMap, vec3(place.xy + vec2(1.0, -1.0) * shadowBlur, place.z))
        + texture(shadowMap, vec3(place.xy + vec2(-1.0, 1.0) * shadowBlur, place.z)) + texture(shadowMap, vec3(place.xy + shadowBlur, place.z))) / 4.0;

    // Steeper than the filter makes it: a firm edge, without the steps of the map.
    return clamp(lit * 2.0 - 0.5, 0.0, 1.0);
#else
    // Made steeper, a single sample would show these steps as teeth.
    return texture(shadowMap, place);
#endif
}
#endif

void main()
{
#ifdef OPENED
    for (int i = 0; i < openingCount; i++)
    {
        vec2 away = ground - openings[i].xy;
        if (dot(away, away) < openings[i].z)
            discard;
    }
#endif
    vec4 surface = color;
#ifdef SHADOWED
    surface.rgb *= mix(vec3(1.0), shadowColor, shadowStrength * (1.0 - lightAt(shadowPlace)));
#endif
    surface.rgb *= surface.a;
#ifdef TEXTURED
    surface *= texture(picture, texel);
#endif
#ifdef ADDITIVE
    surface.a = 0.0;
#endif
    result = surface;
}

#endif
#endif
