// A bell curve of 13 texels along one axis, in seven reads.
in vec2 uv;
uniform sampler2D uPicture;
uniform vec2 uStep;

vec3 pair(float away) { return texture(uPicture, uv + uStep * away).rgb + texture(uPicture, uv - uStep * away).rgb; }

void main()
{
    result = vec4(texture(uPicture, uv).rgb * 0.1964 + pair(1.411) * 0.2969 + pair(3.294) * 0.0945 + pair(5.176) * 0.0104, 1.0);
}
