// Behind everything: three colours, from above over the horizon to below.

#ifdef VERTEX

layout(location = 0) in vec3 point;

uniform vec3 skyRight;
uniform vec3 skyUp;
uniform vec3 skyForward;

out vec3 direction;

void main()
{
    gl_Position = vec4(point.xy, 1.0, 1.0);
    direction = skyForward + skyRight * point.x + skyUp * point.y;
}

#else

in vec3 direction;

uniform vec4 mainColor;
uniform vec4 _HorizonColor;
uniform vec4 _LowerColor;

out vec4 result;

void main()
{
    float height = normalize(direction).y;
    result = vec4(mix(_HorizonColor.rgb, height > 0.0 ? mainColor.rgb : _LowerColor.rgb, sqrt(abs(height))), 1.0);
}

#endif
