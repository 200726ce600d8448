// no more than this: software renderers have a way of their own for it, in whole numbers
in vec2 vTexture;
in vec4 vColour;
uniform sampler2D uPicture;
out vec4 oColour;
void main() { oColour = texture(uPicture, vTexture) * vColour; }
