// Lays the unit square over an area of level ground.
#version 330
layout(location = 0) in vec2 aCorner;

uniform vec4 uArea;
uniform float uHeight;
uniform mat4 uWorldToClip;

out vec3 position;

void main()
{
    vec2 ground = uArea.xy + aCorner * uArea.zw;
    position = vec3(ground.x, uHeight, ground.y);
    gl_Position = uWorldToClip * vec4(position, 1.0);
}
